import { expect, test } from 'vitest'
import { closeWindow } from '@/phone/windows'
import { outbox } from '../../sandbox/mail/outbox'
import { net, screen } from '../app'
import { agree, button, field, openPage, savedFiles, sent, shows, take, titled, toasted } from '../hands'

const ticks = () => screen().getByRole('checkbox')

test.each([
  ['Pack-email2', '邮件预览'],
  ['Pack-email', '邮件阅览'],
])('%s mails only lines of the current customer', async (list, preview) => {
  const company = await openPage({ page: `service/${list}` })
  const saved = savedFiles()
  const table = list === 'Pack-email2'
  async function choose(name: string) {
    if (!field('客户名称：').first().query()?.checkVisibility()) await screen().getByText('筛选').click()
    await screen().getByRole('combobox').click()
    await take('选择客户', name)
  }
  await titled('客户收货确认单')
  await choose('金沟煤矿')
  if (table) await button('查询').click()
  await ticks().first().click()

  // Also when the lines of the next customer fail to load.
  net.answer = ({ url }) => (url.includes('pack/getAll') ? Promise.reject(new TypeError('Failed')) : undefined)
  await choose('榆林东煤矿')
  await button(preview).click()
  await toasted('请选择信息')
  expect(ticks().elements()).toEqual([])
  net.answer = undefined
  await button(table ? '查询' : '加载失败，点击重试').click()

  await ticks().nth(1).click()
  await ticks().nth(0).click()
  await button(preview).click()
  await shows('收货单位：榆林东煤矿有限公司')
  await button('邮件发送').click()
  await expect.poll(saved).toEqual([expect.stringMatching(/^客户收货确认单XD\d+\.pdf$/)])
  await titled('客户收货确认单')
  expect(sent('pack/sendmail')[0]!.ids!.split(',')).toHaveLength(2)
  expect(outbox(company)).toMatchObject([{ to: ['k1001@customer.example'] }])
  await shows('已发送')
  if (table) await expect.element(ticks().first()).not.toBeChecked()
})

test('the list shows a mail as sent whose answer arrived after its page was closed', async () => {
  await openPage({ page: 'service/Pack-email2' })
  await screen().getByRole('combobox').click()
  await take('选择客户', '金沟煤矿')
  await button('查询').click()
  await ticks().first().click()
  await button('邮件预览').click()
  let release!: (none: undefined) => void
  net.answer = ({ url }) => (url.includes('sendmail') ? new Promise((resolve) => (release = resolve)) : undefined)
  await button('邮件发送').click()
  await expect.poll(() => release).toBeDefined()
  closeWindow('Pack-Preview')
  release(undefined)
  await expect.element(ticks().first()).not.toBeChecked()
  await expect.element(screen().getByRole('row').nth(1)).toHaveTextContent('已发送')
})

test.each([
  [
    'the reply',
    { 'Content-Disposition': `attachment; filename="a.pdf"; filename*=UTF-8''%E5%8D%95.pdf` },
    200,
    ['单.pdf'],
  ],
  ['its path', {}, 200, ['XD1.docx']],
  ['nothing', {}, 404, []],
])('the mail file takes its name from %s', async (_, headers, status, names) => {
  const answer = ({ url }: Request) =>
    url.endsWith('DownFuJianApp?fileUrl=D:/mail/XD1.docx')
      ? new Response('…', { headers, status })
      : Response.json({ returnCode: 0, bean: { fileUrl: 'D:/mail/XD1.docx' } })
  await openPage({ page: 'service/Pack-Preview', params: { ids: '1' }, answer })
  const saved = savedFiles()
  await button('邮件发送').click()
  if (status !== 200) await agree('下载失败！')
  await expect.poll(saved).toEqual(names)
})
