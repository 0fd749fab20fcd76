import { expect, test } from 'vitest'
import { waits } from '@/phone/waiting'
import { afterSale } from '../sandbox/aftersale/cases'
import type { Company } from '../sandbox/company'
import { equipment } from '../sandbox/equipment/records'
import { dangersOf } from '../sandbox/safety/dangers'
import { permitsOf } from '../sandbox/safety/permits'
import { messages, net, screen, startApp } from './app'
import { tap } from './finger'
import { agree, ask, button, card, field, loseNext, shows, tab } from './hands'

// The server carries out a change, but its answer is lost. If the user taps again, the change must not be made twice,
// nor to the next step or another record. If he goes back, he must see the new state.

interface Case {
  does: string
  as: string
  list: string
  /** From the list to the button. */
  reach?: (company: Company) => Promise<unknown>
  taps: string
  action: string
  /** The records of the company that the change could alter. */
  kept: (company: Company) => unknown
  /** What 返回 must show. */
  leads?: () => Promise<unknown>
}
const firstCard = () => screen().getByRole('article').first()
const gone = (name: string) => expect.element(button(name)).not.toBeInTheDocument()
const pick = async (label: string) => screen().getByRole('combobox', { name: label }).click()

const cases: Case[] = [
  {
    does: 'rejects a repair request',
    as: '10010',
    list: 'aftersale/auditAndRepairList',
    reach: async () => (await firstCard().getByRole('button').click(), field('审核意见：').fill('重复报修')),
    taps: '拒绝',
    action: 'responseWarrantyBill',
    kept: (company) => afterSale(company).requests.map(({ state }) => state),
  },
  {
    does: 'sends a fault report on',
    as: '10010',
    list: 'aftersale/auditExceptionList-manager',
    reach: async () => (await firstCard().getByRole('button').first().click(), shows('附件列表')),
    taps: '通过',
    action: 'updateAudit',
    kept: (company) => afterSale(company).reports.map(({ audStatus }) => audStatus),
  },
  {
    does: 'grants a later deadline',
    as: '10006',
    list: 'ehs/Hidden-danger-extension-application',
    taps: '同意',
    action: 'ehsApplicationExtension/edit',
    kept: (company) => dangersOf(company).map(({ isApply }) => isApply),
  },
  {
    does: 'accepts a removed danger',
    as: '10006',
    list: 'ehs/trouble-list',
    reach: async () => {
      await tab('待验收')
      await button('确认').first().click()
      await shows('整改后图片')
    },
    taps: '整改合格',
    action: 'ehsHiddenTroubleAccount/edit',
    kept: (company) => dangersOf(company).map(({ status }) => status),
  },
  {
    does: 'hands a danger over to a colleague, and writes nothing more about it',
    as: '10007',
    list: 'ehs/trouble-list',
    reach: async () => {
      await button('整改').first().click()
      await button('隐患转移').click()
      await pick('整改人')
      await screen().getByRole('dialog').getByRole('cell', { name: '蒋文涛' }).click()
    },
    taps: '提交',
    action: 'updateHiddenDangerById',
    kept: (company) => dangersOf(company).map(({ principalId }) => principalId),
  },
  {
    does: 'agrees to a permit',
    as: '10007',
    list: 'ehs/highrisk-trouble-list',
    reach: async (company) => {
      const { highRiskCode } = permitsOf(company).find(({ status }) => status === 5)!
      await card(highRiskCode).getByRole('button', { name: '审批' }).click()
      await agree('危险作业安全职责')
      await expect.element(button('同意')).toBeEnabled()
    },
    taps: '同意',
    action: 'updateHighRisk',
    kept: (company) => permitsOf(company).map(({ status }) => status),
  },
  {
    does: 'completes a repair, and cannot revoke it then',
    as: '10017',
    list: 'equipment/repair/repairlist',
    reach: async () => {
      await firstCard().getByRole('button').first().click()
      await button('完成').click()
      for (const label of ['故障处理措施：', '故障原因分析：', '参与维修人员:']) await field(label).fill('更换')
    },
    taps: '完成',
    action: 'updateRepair',
    kept: (company) => equipment(company).repairs.map(({ repairStatus }) => repairStatus),
    leads: async () => (await shows('故障现象'), gone('撤销')),
  },
  {
    does: 'agrees to a swap of plans',
    as: '10007',
    list: 'equipment/maintenance/apply-list',
    reach: async () => (await firstCard().getByRole('button').click(), shows('申请理由')),
    taps: '同意',
    action: 'updateProductPlanExchange',
    kept: (company) => equipment(company).swaps.map((swap) => [swap.fczgEmployeeNo, swap.sbbzEmployeeNo]),
  },
  {
    does: 'agrees to a supplier',
    as: '10009',
    list: 'cgjh/suppliercheck',
    reach: async () => (await tab('未审核'), firstCard().getByRole('button').click()),
    taps: '同意',
    action: 'checkSupplier',
    kept: async (company) => (await ask(company, '10009', 'cgjh/getAllSupplier2', { state: '2' })).beans,
    leads: () => gone('同意'),
  },
]

const quiet = () => expect.poll(() => net.open + waits.length).toBe(0)

/** Makes a change whose answer is lost. Returns the stored records, and the place of the tapped button. */
async function loseAnswer(one: Case) {
  const company = await startApp({ page: `service/${one.list}`, as: one.as })
  await one.reach?.(company)
  const tapped = button(one.taps).first()
  await expect.element(tapped).toBeVisible()
  await quiet()
  const kept = async () => JSON.stringify(await one.kept(company))
  const before = await kept()
  const { x, y, width, height } = tapped.element().getBoundingClientRect()
  const lost = loseNext(one.action, company)
  await tapped.click()
  await lost()
  // The message must not say that nothing was saved.
  await expect.poll(() => [...messages, document.body.innerText].join()).toMatch(/网络连接失败|已生效|已同意|提交成功/)
  await quiet()
  const once = await kept()
  expect(once).not.toBe(before)
  return { kept, once, x: x + width / 2, y: y + height / 2 }
}

test.for(cases)('$does: a second tap', async (one) => {
  const { kept, once, x, y } = await loseAnswer(one)
  await tap(x, y)
  await quiet()
  expect(await kept()).toBe(once)
})

test.for(cases.filter(({ leads }) => leads))('$does: 返回', async (one) => {
  await loseAnswer(one)
  await button('返回').click()
  await one.leads!()
})
