import { expect, test } from 'vitest'
import { topWindow, windows } from '@/phone/windows'
import { approvals } from '../../sandbox/approvals/flow'
import { type Company, openCompany } from '../../sandbox/company'
import { contracts } from '../../sandbox/contracts/records'
import { customerProfiles } from '../../sandbox/customers/profiles/records'
import { orderBook } from '../../sandbox/customers/orders/records'
import { outbox } from '../../sandbox/mail/outbox'
import { quotations } from '../../sandbox/shared/quotation-lines'
import { messages, net, screen } from '../app'
import {
  agree,
  button,
  card,
  field,
  loseAnswer,
  loseNext,
  openPage,
  refuse,
  row,
  tab,
  take,
  tick,
  toasted,
} from '../hands'

// For one page of each kind: the sandbox carries out a change, its answer is lost, and the user taps the same button
// again, and then 返回. The change was made once, and the list shows it.

interface Case {
  list: string
  params?: (company: Company) => object
  as?: string
  /** From the list to the button that changes something. */
  fill: (company: Company) => Promise<unknown>
  tap: string
  /** The dialogs after the tap, before the request is sent. */
  confirms?: () => Promise<unknown>
  /** The effect of the second tap: a question, a toast because no row is ticked, or none because the button is gone. */
  again: 'asks' | 'no row' | 'no button'
  /** The list or record shows that it has probably counted. */
  counts?: true
  /** The list reports that it was updated. */
  updated?: true
  /** The action whose answer is lost. */
  loses: string
  /** How often the change was made. */
  count: (company: Company) => number
  /** What the list shows in the end, or no longer shows. */
  shows?: string
  hides?: (company: Company) => string
}
const entered = (company: Company) => contracts(company)[1]!
const draft = (company: Company) => (approvals(company), quotations(company).at(-2)!)
const approvalsOf = (no: (company: Company) => string) => (company: Company) =>
  approvals(company).filter(({ billNo }) => billNo === no(company)).length
const add = async (label: string, text: string) => {
  await button('添加').click()
  await screen().getByRole('textbox', { name: label, exact: true }).fill(text)
}

const cases: Record<string, Case> = {
  'ticked contracts are confirmed': {
    list: 'service/contract_confirm2',
    as: '10003',
    fill: (company) => tick(entered(company).no),
    tap: '合同确认',
    confirms: () => agree('合同信息确认'),
    again: 'no row',
    counts: true,
    loses: 'contractConfirm',
    count: approvalsOf((company) => entered(company).no),
    hides: (company) => entered(company).no,
  },
  'a contract is read and confirmed': {
    list: 'service/contract_confirm',
    as: '10003',
    fill: async (company) => {
      await card(entered(company).no).click()
      await expect.element(button('合同确认')).toBeVisible()
    },
    tap: '合同确认',
    confirms: () => agree('合同信息确认'),
    counts: true,
    again: 'no button',
    loses: 'contractConfirm',
    count: approvalsOf((company) => entered(company).no),
    hides: (company) => entered(company).no,
  },
  'a contract is mailed from the table': {
    list: 'service/contract-email2',
    fill: (company) => tick(contracts(company)[4]!.no),
    tap: '发送邮件',
    confirms: () => take('选择收件人', '青峰煤矿'),
    again: 'no row',
    counts: true,
    loses: 'contract/sendmail',
    count: (company) => outbox(company).length,
    shows: '已发送',
  },
  'a contract is mailed from its preview': {
    list: 'service/contract-email',
    fill: async (company) => {
      await card(contracts(company)[4]!.no).click()
      await button('邮件阅览').click()
      await expect.element(button('邮件发送')).toBeVisible()
    },
    tap: '邮件发送',
    confirms: () => take('选择收件人', '青峰煤矿'),
    counts: true,
    again: 'no button',
    loses: 'contract/sendmail',
    count: (company) => outbox(company).length,
    shows: '已发送',
  },
  'a receipt letter is mailed': {
    list: 'service/Pack-email',
    fill: async () => {
      await screen().getByRole('combobox').click()
      await take('选择客户', '金沟煤矿')
      await screen().getByRole('checkbox').first().click()
      await button('邮件阅览').click()
      await expect.element(button('邮件发送')).toBeVisible()
    },
    tap: '邮件发送',
    again: 'asks',
    loses: 'pack/sendmail',
    count: (company) => outbox(company).length,
  },
  'a contract head is added': {
    list: 'service/contract-query2',
    fill: async () => {
      await button('添加').click()
      await field('客户：').click()
      await take('选择客户', '榆林东煤矿')
    },
    tap: '提交',
    again: 'asks',
    loses: 'insertContractSaleman',
    count: (company) => contracts(company).length - 8,
    shows: '榆林东煤矿',
  },
  'a contract line is added': {
    list: 'service/contractdetail_sub',
    params: (company) => {
      const { no, customer } = contracts(company)[0]!
      return { contractNo: no, customerCode: customer.code }
    },
    fill: async () => {
      await button('添加').click()
      await field('物料号：').click()
      await take('选择物料', '中厚钢板 Q690D')
    },
    tap: '提交',
    again: 'asks',
    loses: 'insertContractSalemanDetail',
    count: (company) => contracts(company)[0]!.lines.length,
    shows: '中厚钢板 Q690D',
  },
  'a quotation is handed in from its editor': {
    list: 'service/price_head-query',
    fill: async (company) => {
      await card(draft(company).no).click()
      await tab('物料信息')
    },
    tap: '审批',
    again: 'asks',
    loses: 'beginAudit',
    count: approvalsOf((company) => draft(company).no),
    shows: '审批中',
  },
  'a quotation is handed in from the table': {
    list: 'service/price_head-query2',
    fill: (company) => tick(draft(company).no),
    tap: '发起审核',
    confirms: () => agree('发起报价信息审核'),
    again: 'no row',
    counts: true,
    loses: 'beginAudit',
    count: approvalsOf((company) => draft(company).no),
    shows: '审批中',
  },
  'a pre-signed contract is handed in': {
    list: 'service/saleContract',
    fill: () => screen().getByRole('row').filter({ hasText: '未审批' }).first().getByRole('checkbox').click(),
    tap: '发起审核',
    confirms: () => agree('发起合同信息审核'),
    again: 'no row',
    counts: true,
    loses: 'beginAudit',
    count: (company) => approvals(company).filter(({ processCode }) => processCode === 'YQHT').length - 6,
    shows: '审批中',
  },
  'a pre-signed contract is added': {
    list: 'service/saleContract',
    fill: () => add('合同名称', '东岭框架协议'),
    tap: '提交',
    again: 'asks',
    loses: 'insertkrVxSaleContractInfo',
    count: () => row('东岭框架协议').elements().length,
    shows: '东岭框架协议',
  },
  'an order is added': {
    list: 'service/pcinfo',
    fill: () => add('客户名称：', '东岭矿业'),
    tap: '提交',
    again: 'asks',
    loses: 'insertkrVxYyxmzPcinfo',
    count: (company) => orderBook(company).all.filter(({ fields }) => fields.customerName === '东岭矿业').length,
    shows: '东岭矿业',
  },
  'a working face is added on a page': {
    list: 'service/coal-workFace',
    params: () => ({ coalId: 102 }),
    fill: () => add('名称：', '东翼面'),
    tap: '提交',
    again: 'asks',
    loses: 'insertCustomerRecordSubwf',
    count: (company) =>
      customerProfiles(company).levels.faces.filter(({ fields }) => fields.workFaceName === '东翼面').length,
    shows: '东翼面',
  },
  'a device is added in a panel': {
    list: 'service/workFace-device',
    params: () => ({ subwfId: 103 }),
    fill: () => add('设备名称：', '乳化液泵'),
    tap: '提交',
    again: 'asks',
    updated: true,
    loses: 'insertCustomerRecordSubwfDe',
    count: (company) =>
      customerProfiles(company).levels.devices.filter(({ fields }) => fields.sbmc === '乳化液泵').length,
    shows: '乳化液泵',
  },
}

const quiet = () => expect.poll(() => net.open).toBe(0)

test.each(Object.entries(cases))('%s once, though the answer is lost', async (_, one) => {
  const company = await openCompany()
  await openPage({ page: one.list, params: one.params?.(company), as: one.as, company })
  await one.fill(company)
  const hidden = one.hides?.(company)
  loseNext(one.loses, company)
  await button(one.tap).click()
  await one.confirms?.()
  if (one.updated) {
    await agree('没有收到答复，列表已更新')
    expect([...messages]).toEqual([])
  } else await toasted(one.counts ? '刚才的操作可能已生效' : '网络连接失败')
  await quiet()
  if (one.again === 'no button') await expect.poll(() => button(one.tap).query()?.checkVisibility()).toBeFalsy()
  else await button(one.tap).click()
  if (one.again === 'no row') await toasted('请选择')
  if (one.again === 'asks') {
    await one.confirms?.()
    await refuse('没有收到答复')
  }
  await quiet()
  while (topWindow()!.id !== windows[0]!.id) {
    await button('返回').click()
    await quiet()
  }
  if (one.shows) await expect.element(screen().getByText(one.shows).first()).toBeVisible()
  if (hidden) await expect.element(screen().getByText(hidden)).not.toBeInTheDocument()
  expect(one.count(company)).toBe(1)
})

test.for(['contract-query', 'price_head-query', 'transport_head-query'])(
  'a line that was deleted without an answer is reported as deleted: %s',
  async (list) => {
    const company = await openPage({ page: `service/${list}` })
    await screen().getByRole('article').nth(1).getByRole('button').click()
    await tab('物料信息')
    const lines = screen().getByText('物料信息:')
    await lines.first().click()
    const { length } = lines.elements()
    net.answer = loseAnswer(company, 'delete')
    await button('删除').click()
    await agree('确认删除？')
    await expect.poll(() => lines.elements().length).toBe(length - 1)
    await quiet()
    expect([...messages]).toEqual(['删除成功'])
  },
)
