/*
 * Follows customer orders through the list, the entry form, the customer's confirmation and the
 * progress log. The pages run against a company whose clock the tests can set, which decides the
 * default dates and the checks and milestones that an order has reached. Some tests put an order
 * straight into the company's book, others enter it by hand. Results are read from the page, from
 * the requests sent, or by asking the company directly.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { fire } from '@/phone/windows'
import { openCompany, refuse } from '../../sandbox/company'
import { orderBook } from '../../sandbox/customers/orders/records'
import { net, nextFiles, screen } from '../app'
import {
  agree,
  answer,
  ask,
  attach,
  button,
  choose,
  field,
  openPage,
  row,
  sent,
  shows,
  tick,
  titled,
  toasted,
} from '../hands'
import { pickToday, scrollRight, unfold } from './hands'

const name = '松树湾煤矿'
/** A company with an order that was entered yesterday. */
async function withOrder() {
  const company = await openCompany()
  const yesterday = dayjs().subtract(1, 'day').startOf('day')
  const order = orderBook(company).add(
    { no: '10001', name: '陈建国' },
    { customerName: name, salesType: '大修' },
    yesterday,
  )
  // Only the name of the file is registered, without content, since the tests look for no more
  // than the name.
  order.files.set('协议.pdf', undefined)
  return { company, id: order.id }
}

test('an order is entered with attachments, edited, and confirmed by its customer', async () => {
  // The clock is fixed because the confirmation date picked below must come out as 2026-06-10.
  await openPage({ page: 'service/pcinfo', now: '2026-06-10 09:00' })
  await button('添加').click()
  await field('客户名称：').fill(name)
  await choose('下单类型：', '大修')
  await attach('协议.pdf')
  await attach('草图.pdf')
  await button('返回').click()
  await answer('附件还没有上传', '否')
  let uploads = 0
  // Only the first upload fails with a 500; the counter lets later ones through.
  net.answer = ({ url }) =>
    url.includes('doUpload') && ++uploads === 1 ? new Response('', { status: 500 }) : undefined
  await button('提交').click()
  await shows('未上传')
  // The order is stored by now, but leaving must still ask, because an attachment would be lost.
  await button('返回').click()
  await answer('附件还没有上传', '否')
  await button('提交').click()
  await expect.element(row(name)).toHaveTextContent('未审批')
  // The list must match in length too, so the second submit uploaded the missing file without
  // entering the order twice.
  expect(sent('insertkrVxYyxmzPcinfo')).toMatchObject([{ pcCreateman: '10001', salesType: '大修' }])

  await tick(name)
  await button('编辑').click()
  await expect.element(field('下单类型：')).toHaveValue('大修')
  // The last delete button belongs to 草图.pdf, which was attached second.
  await button('删除').last().click()
  await agree('确定删除该附件吗？')
  await expect.element(button('草图.pdf')).not.toBeInTheDocument()
  await field('订单金额：').fill('520000')
  await button('提交').click()
  await expect.element(row(name)).toHaveTextContent('520000')

  await tick(name)
  await button('客户确认').click()
  await pickToday(field('确认日期：'))
  await screen().getByRole('radio', { name: '是' }).click()
  await button('提交').click()
  await toasted('修改成功')
  await expect.element(row(name)).toHaveTextContent('是')
  expect(sent('updateConfirmType')[0]).toMatchObject({ confirmType: 'Y', confirmDate: '2026-06-10' })
  // The form starts anew for the next order.
  await screen().getByRole('checkbox', { name: '选择第2行' }).click()
  await button('客户确认').click()
  // The new form shows 否 again, although 是 was chosen for the order before.
  await expect.element(screen().getByRole('radio', { name: '否' })).toBeChecked()
})

test('the first check locks an order', async () => {
  const { company, id } = await withOrder()
  await openPage({ page: 'service/pcinfo', company })
  await tick(name)
  await button('删除').click()
  await agree(name)
  await toasted('该订单已进入审核')
  await button('编辑').click()
  // The checks that follow look at the page once without waiting, so the form has to be drawn
  // first.
  await shows('协议.pdf')
  for (const gone of [field('客户名称：'), button('删除'), button('上传附件')]) expect(gone.query()).toBeNull()
  await button('提交').click()
  await titled('排产信息')
  // A locked field is left out of the update altogether instead of being sent with its old value.
  expect(sent('updatekrVxYyxmzPcinfo')[0]).not.toHaveProperty('salesType')
  // Sent past the page, even a change of the remark is refused, so the lock does not depend on the
  // hidden fields.
  expect((await ask(company, '10001', 'pcinfo/updatekrVxYyxmzPcinfo', { id, remark: 'x' })).returnCode).toBe(1)
  await openPage({ page: 'service/pcinfo-view', params: { cid: id }, company })
  await shows('大修')
  await shows('订单信息已核对')
})

test('the milestones that an order has reached are green', async () => {
  const { company } = await withOrder()
  // The log is opened twice, as the milestones depend on the company's clock at the time of the
  // query.
  async function openLog() {
    await openPage({ page: 'count/xmz-list', as: '10003', company })
    await field('客户名称：').fill(name)
    await button('查询').click()
  }
  await openLog()
  const milestone = (label: string) => expect.element(screen().getByRole('img', { name: label })).toBeInTheDocument()
  await milestone('内勤已完成')
  await milestone('技术未完成')
  // Eighty days later the technical work is done and the goods are received, without any entry by
  // hand.
  company.setClock(dayjs().add(80, 'day').toDate())
  await openLog()
  await milestone('技术已完成')
  await screen().getByRole('checkbox').click()
  scrollRight()
  await milestone('收货已完成')
  await button('查看').click()
  await shows('陈建国')
  await button('下单进度信息').click()
  await shows('同意排产')
})

test('the list reloads with the current name, and with the dates of the last query', async () => {
  await openPage({ page: 'service/pcinfo', now: '2026-06-10 09:00' })
  await unfold()
  await field('客户名称：').fill('双河')
  await field('开始日期：').click()
  await screen().getByRole('button', { name: '02', exact: true }).last().click()
  await button('确认').click()
  await expect.element(field('开始日期：')).toHaveValue('2026-06-02')
  // Neither the name nor the new start date has been queried when the reload comes. The name 双河 is
  // taken over at once, while the start stays 2026-06-01 instead of the picked 2026-06-02.
  fire('service/pcinfo', 'restInfoDateEvent')
  await shows('双河 · 2026-06-01 至 2026-06-11')
  expect(sent('getList').at(-1)).toMatchObject({ customerName: '双河', startDate: '2026-06-01' })
})

test('on the first of February the lists have more than a page, and the log ends in March', async () => {
  const company = await openPage({ page: 'service/pcinfo', now: '2026-02-01 08:00' })
  // Even on the first day of a month the range must hold enough records for a second page, so page
  // 2 is requested directly.
  const second = { startDate: '2026-02-01', endDate: '2026-02-02', pageNumber: '2' }
  expect(sent('getList')[0]).toMatchObject({ ...second, pageNumber: '1' })
  for (const action of ['pcinfo/getList', 'pcinfo/getXmzInfoList'])
    expect((await ask(company, '10001', action, second)).beans).not.toEqual([])
  await openPage({ page: 'count/xmz-list', now: '2026-02-01 08:00' })
  await expect.element(field('结束日期：')).toHaveValue('2026-03-02')
  // Opening the log fills in its dates but requests nothing before the first query.
  expect(sent('getXmzInfoList')).toEqual([])
})

test('two photos called image.jpg are both stored; an upload that was cancelled is not reported as a success', async () => {
  const company = await openPage({ page: 'service/pcinfo' })
  // A copy, because the book changes during the test and is compared with this state at the end.
  const before = [...orderBook(company).all]
  await button('添加').click()
  await field('客户名称：').fill('松树湾煤矿')
  await choose('下单类型：', '大修')
  // The two files differ in content but share a name. Two delete buttons in the edit form then
  // show that neither replaced the other.
  for (const content of ['一', '二']) {
    nextFiles(new File([content], 'image.jpg'))
    await button('上传附件').click()
  }
  await button('提交').click()
  await tick('松树湾煤矿')
  await button('编辑').click()
  await expect.poll(() => button('删除').all()).toHaveLength(2)

  await attach('工具.exe')
  // Uploads are refused from here to the end of the test, which does no harm once the file has
  // been removed from the form.
  net.answer = ({ url }) => (url.includes('doUpload') ? Response.json(refuse('文件类型不允许')) : undefined)
  await button('提交').click()
  await toasted('文件类型不允许')
  await button('删除工具.exe').click()
  await button('提交').click()
  await titled('排产信息')
  // The form was submitted with no file left to upload, so it may close but must not claim a
  // successful upload.
  await expect.element(page.getByText('附件上传成功')).not.toBeInTheDocument()
  await tick('松树湾煤矿')
  await button('删除').click()
  await agree('松树湾煤矿')
  await toasted('删除成功')
  await expect.element(row('松树湾煤矿')).not.toBeInTheDocument()
  // Deleting the order leaves the book exactly as it was before.
  expect(orderBook(company).all).toEqual(before)
})
