import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openCompany } from '../../sandbox/company'
import { special } from '../../sandbox/equipment/machines'
import { equipment } from '../../sandbox/equipment/records'
import { nextFiles, screen, startApp } from '../app'
import { drawCode, holdCode } from '../camera'
import { agree, answer, ask, button, card, loseNext, shows, toasted } from '../hands'
import { radio, requests, takePhoto, typeMachine, widthOf } from './shop'

const at = (name: string) => `service/equipment/inspection/${name}`

test('a finding is reported for the machine that was found, and once', async () => {
  const company = await startApp({ page: at('inspection'), as: '10016' })
  const { findings } = equipment(company)
  const before = findings.length
  await typeMachine('ZJ-0407', '点击查询')
  await screen().getByLabelText('反馈项').fill('卡盘积屑')
  await button('提交').click()
  await agree('请选择类型！')
  await radio('清扫').click()
  await takePhoto('效果图片')

  // The form belongs to the machine found, and keeps what was entered.
  await screen().getByLabelText('资产编号').fill(special.noWorkArea)
  await expect.element(button('提交')).not.toBeInTheDocument()
  await button('返回').click()
  await answer('重新添加照片', '否')
  await button('点击查询').click()
  await toasted('设备工区不存在')
  await holdCode('ZJ-0388')
  await button('扫码').click()
  await expect.element(screen().getByLabelText('反馈项')).toHaveValue('卡盘积屑')
  await button('提交').click()
  await toasted('请输入整改日期！')
  await screen().getByLabelText('整改日期').click()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /确[认定]/ })
    .click()
  const lost = loseNext('insertProductInspection')
  await button('继续查询').click()
  await lost()
  await button('继续查询').click()
  await agree('没有收到答复')
  await agree('问题提交成功！')
  await expect.element(screen().getByLabelText('资产编号')).toHaveValue('')
  const finding = findings[0]!
  expect(findings.length).toBe(before + 1)
  expect(finding).toMatchObject({ machineId: 'ZJ-0388', feedbackType: 1, status: 1 })
})

test('a finding is handled, sent back, handled again and accepted', async () => {
  const company = await openCompany()
  const finding = equipment(company).findings[0]!
  Object.assign(finding, { machineId: 'ZJ-0388', feedbackContent: '卡盘积屑' })
  async function handle(text: string) {
    await startApp({ page: at('op_list'), as: '10005', company })
    await typeMachine('ZJ-0388', '点击查询')
    await card('卡盘积屑').getByRole('button').click()
    await screen().getByLabelText('处理内容').fill(text)
    // Also if an earlier photo is shown.
    await button('提交').click()
    await agree('请拍照！')
    await takePhoto('处理后效果图片', 'blue')
    await button('提交').click()
    await expect.element(card('卡盘积屑')).toHaveTextContent('待确认')
    await expect.element(screen().getByLabelText('资产编号')).toHaveValue('ZJ-0388')
  }
  async function decide(handled: string, decision: string) {
    await startApp({ page: at('list'), as: '10016', company })
    await screen().getByRole('tab', { name: '待确认' }).click()
    await card('卡盘积屑').getByText('卡盘积屑').click()
    await shows(handled)
    await button(decision).click()
    await expect.element(screen().getByRole('tab', { name: '待确认' })).toHaveAttribute('aria-selected', 'true')
    await expect.element(card('卡盘积屑')).not.toBeInTheDocument()
  }
  await handle('已吹扫')
  expect(await widthOf(finding.resultPicStr)).toBe(100)
  const accept = { id: finding.id, status: 5 }
  expect((await ask(company, '10005', 'product/inspection/updateProductInspection', accept)).returnCode).toBe(1)
  await decide('已吹扫', '不合格')
  expect(finding.status).toBe(3)
  await handle('拆下卡爪清洗')
  await decide('拆下卡爪清洗', '已完成')
  expect(finding.status).toBe(5)
})

test('a machine in good order needs no deadline; its code is read from a picture in the gallery', async () => {
  const company = await startApp({ page: at('insp-gl'), as: '10016' })
  await button('巡检').click()
  await button('扫码').click()
  const code = await drawCode('zj-0407')
  const picture = await new Promise<Blob | null>((drawn) => code.toBlob(drawn))
  nextFiles(new File([picture!], 'code.png', { type: 'image/png' }))
  await button('从相册选择二维码').click()
  await screen().getByLabelText('反馈项').fill('运转正常')
  await radio('良好').click()
  await takePhoto('效果图片')
  await button('提交').click()
  await agree('问题提交成功！')
  await expect.element(button('列表')).toBeVisible()
  expect(equipment(company).findings[0]).toMatchObject({ machineId: 'ZJ-0407', feedbackType: 4, rectifiedLimit: '' })
})

test('only a report that nobody works on can be deleted', async () => {
  const company = await startApp({ page: at('list'), as: '10016' })
  const { findings } = equipment(company)
  const [open, handled] = findings
  await button('删除').nth(1).click()
  await toasted('正在处理，不能删除')
  expect(requests('deleteProductInspection')).toEqual([])
  await button('删除').first().click()
  await agree('确定删除吗?')
  await expect.element(card(open!.createDate)).not.toBeInTheDocument()
  await ask(company, '10016', 'product/inspection/deleteProductInspection', { id: handled!.id })
  expect(findings[0]).toBe(handled)
})
