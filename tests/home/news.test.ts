import { expect, test } from 'vitest'
import { findWindow, fire, openWindow } from '@/phone/windows'
import { net, screen, startApp } from '../app'
import { agree, away, button, lose, loseAnswer, openPage, savedFiles, shows, titled, toasted } from '../hands'

const column = (label: string) => screen().getByRole('listitem').filter({ hasText: label })
/** The employee taps another tab and comes back. */
const returnHome = () => fire('tab-webview-home-sub', 'restInfoDateEvent')
const box = (label: string) => screen().getByRole('checkbox', { name: label })

test('a chosen column appears on the home tab, and its notices open in the OA window', async () => {
  const company = await openPage({ page: 'tab-webview-home', book: 'YYDK' })
  await expect.element(screen().getByRole('heading')).toHaveTextContent(/^液压,陈建国/)
  await shows('关于调整作息时间的通知')
  await expect.element(column('管理看板')).not.toBeInTheDocument()

  openWindow('my/index-set')
  await expect.element(box('安全环保')).toBeChecked()
  for (const label of ['安全环保', '生产信息', '最新发文', '质量管理', '管理看板']) await box(label).click()
  let written = ''
  net.answer = async (request) => {
    if (request.url.includes('insertAppHomeColumn')) written = await request.text()
    return undefined
  }
  await button('保存').click()
  await agree('保存成功')
  // In the order of the list, not of the taps.
  expect(new URLSearchParams(written).get('columnId')).toBe('glkb,bgt')

  returnHome()
  await expect.element(column('管理看板')).toHaveTextContent('上月各部门指标完成情况')
  await expect.element(column('安全环保')).not.toBeInTheDocument()
  // A failed request removes no column.
  net.answer = lose('getColumnList')
  returnHome()
  await toasted('网络连接失败，请重新尝试一下')
  await expect.element(column('管理看板')).toBeVisible()
  net.answer = undefined

  await column('管理看板').getByRole('button').click()
  await titled('管理看板')
  const notice = screen().getByRole('button', { name: /上月各部门指标/ })
  await expect.element(notice.getByRole('img', { name: '未读' })).toBeVisible()
  await notice.click()
  await expect.poll(() => findWindow('../../webview_oa')?.params.oaptUrl).toMatch(/\/outside\/notice\//)
  // In a test, the frame cannot load its page by itself.
  await company.fetch(new Request(findWindow('../../webview_oa')!.params.oaptUrl))
  await button('返回').click()
  await expect.element(notice.getByRole('img', { name: '未读' })).not.toBeInTheDocument()
  await button('返回').click()
  await column('管理看板').getByRole('button').click()
  await expect.element(notice).toBeVisible()
  await expect.element(notice.getByRole('img', { name: '未读' })).not.toBeInTheDocument()
})

test('titles can be loaded again after a failure, and are updated after a long absence', async () => {
  const answers: (() => void)[] = []
  await startApp({
    page: 'tab-webview-home',
    answer: ({ url }) =>
      /getNewById|getColumnList/.test(url)
        ? new Promise((done) => answers.push(() => done(Response.error())))
        : undefined,
  })
  await expect.element(column('公司通知')).toHaveTextContent('正在加载…')
  answers.forEach((answer) => answer())
  const reload = button('最新标题没有加载成功，点击重新加载')
  await expect.element(reload).toBeVisible()
  net.answer = undefined
  await reload.click()
  await expect.element(column('公司通知')).toHaveTextContent('关于调整作息时间的通知')
  await expect.element(column('督办催办')).toHaveTextContent('暂无')
  // One of the columns that the employee has chosen.
  await expect.element(column('安全环保')).toBeVisible()
  await expect.element(reload).not.toBeInTheDocument()

  const asked = () => ['getNewById', 'getTips'].map((action) => net.sent.filter((one) => one.includes(action)).length)
  const before = asked()
  away(11)
  await expect.poll(asked).toEqual(before.map((count) => count + 1))
})

test('a choice of columns cannot be saved before it has loaded, and stays after a refusal', async () => {
  await openPage({ page: 'my/index-set', answer: lose('getColumnList') })
  await shows('内容没有加载成功')
  await expect.element(button('保存')).not.toBeInTheDocument()
  net.answer = (request) =>
    request.url.includes('insertAppHomeColumn')
      ? Response.json({ returnCode: 1, returnMessage: '订阅服务维护中' })
      : undefined
  await button('重新加载').click()
  await box('人才招聘').click()
  await button('保存').click()
  await agree('订阅服务维护中')
  await expect.element(box('人才招聘')).toBeChecked()
})

test('after a lost answer, a choice of columns is saved with the next tap', async () => {
  const company = await openPage({ page: 'my/index-set' })
  await box('人才招聘').click()
  const lost = loseAnswer(company, 'insertAppHomeColumn')
  // The next tap comes before the choice could be reloaded.
  let arrive = () => {}
  const late = new Promise<undefined>((done) => (arrive = () => done(undefined)))
  net.answer = (request) => (request.url.includes('getColumnList') ? late : lost(request))
  await button('保存').click()
  await toasted('网络连接失败，请重新尝试一下')
  net.answer = undefined
  await box('管理看板').click()
  await button('保存').click()
  arrive()
  await agree('保存成功')
})

test('the attachments of a document can be opened if its text has failed to load', async () => {
  const files = savedFiles()
  await openPage({ page: 'home/doc/doc-list', params: { title: '最新发文' } })
  net.answer = lose('docout/getById')
  await screen()
    .getByRole('button', { name: /起重作业安全管理办法/ })
    .click()
  await shows('附件2:')
  await button('吊具 检查表.pdf').click()
  await expect.poll(files).toEqual(['吊具 检查表.pdf'])
  expect(net.sent.at(-1)).toContain(encodeURIComponent(encodeURIComponent('吊具 检查表.pdf')))
  net.answer = undefined
  await button('重新加载').click()
  const stamp = screen().getByRole('img', { name: '集团办公室印章' })
  await expect
    .element(stamp)
    .toHaveAttribute('src', expect.stringMatching(/^http.*\/oa\/static\/upload\/image\/stamp.svg$/))
})
