import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { downFile, downloadFrom } from '@/core/attachments'
import { cleanMarkup } from '@/core/markup'
import { settings } from '@/core/settings'
import ServerMarkup from '@/ui/records/ServerMarkup.vue'
import { net, startApp } from '../app'

test('server markup keeps its shape and loses what could act', () => {
  const box = document.createElement('div')
  box.innerHTML = cleanMarkup(
    `
    <table class="window tip header"><tr><td colspan="2" onmouseover="steal()">甲<br><b>乙</b></td></tr></table>
    <img src="http://pictures.test/a.png" onerror="steal()"><img src="data:image/png;base64,AA==">
    <script>steal()</` +
      `script><iframe src="http://a.test"></iframe><form action="http://a.test"><input name="x"></form>
    <style>* { display: none }</style><svg onload="steal()"></svg><a href="data:text/html,x">d</a>
    <p style="position: fixed; inset: 0; color: red; background: url(http://a.test/x)">丙</p>
    <a href="JaVascript:steal('x')">丁</a><b data-call="deleteFile" data-arguments="[]">戊</b>`,
  )
  expect(box.querySelector('table[class="tip"] td')!.innerHTML).toBe('甲<br><b>乙</b>')
  expect(box.querySelectorAll('img[src]')).toHaveLength(2)
  expect(box.querySelector('script, iframe, form, input, style, svg, a[href]')).toBeNull()
  expect(box.innerHTML).not.toMatch(/ on\w+=|javascript|position|url\(/i)
  expect(box.querySelector('p')!.style.color).toBe('red')
  expect([...box.querySelectorAll('[data-call]')].map((one) => one.textContent)).toEqual(['丁'])
  box.innerHTML = cleanMarkup('<i title="a > b onclick=c">one = 1</i>')
  expect(box.querySelector('i[title="a > b onclick=c"]')!.textContent).toBe('one = 1')
})

test('a typed text loads no action, however it is written', () => {
  const action = '/tqeweb/contract/contractConfirm?contractNo=GX260007'
  const addresses = [
    action,
    location.origin + action,
    `//${location.host}${action}`,
    `\\\\${location.host}${action}`,
    `http://10001@${location.hostname}:1${action}`,
    `/\tt\nqeweb${action.slice(7)}`,
    `/oa/static/upload/../../..${action}`,
    `/oa/static/upload/%2e%2e/%2E./..${action}`,
    `/uploadfile/..%2f..${action.replaceAll('/', '%2f')}`,
    `/uploadfile/..;${action}`,
    `${action}&fileName=a.png`,
    action.replace('?', ';down?'),
    action.replace('?', '%2fdownFile?'),
    '/ehs/app/highRiskRecord/toVoid',
  ]
  const styles = [
    'border-image: var(--a, url(X))',
    '--a: url(X); border-image: var(--a) 1',
    'border-image-source: image-set("X" 1x)',
    'border-image: u\\72l(X) 1',
    'background: URL(X)',
  ]
  const box = document.createElement('div')
  for (const address of addresses) {
    const html = `<img src="${address}" srcset="${address}"><a href="${address}" ping="${address}">图纸</a><td background="${address}">`
    box.innerHTML = cleanMarkup(html)
    expect(box.innerHTML, address).toBe('<img><a>图纸</a>')
  }
  for (const style of styles) {
    const element = document.createElement('p')
    element.setAttribute('style', `color: rgb(1, 2, 3); ${style.replace('X', action)}`)
    box.innerHTML = cleanMarkup(element.outerHTML)
    expect(box.querySelector('p')!.getAttribute('style'), style).toMatch(/^color: rgb\(1, 2, 3\);(?!.*(tqeweb|var))/)
  }
})

test('pictures and documents among the files stay', () => {
  const kept = `<img src="/oa/static/upload/image/印章 1.png"><img src="/uploadfile/100%25.png"><img src="https://news.test/1.png">`
  expect(cleanMarkup(kept)).toBe(kept)
  const box = document.createElement('div')
  box.innerHTML = cleanMarkup('<a href="/tqeweb/DownFuJianApp?fileUrl=a.pdf">甲</a><a href="tel:123">乙</a>')
  expect(box.querySelectorAll('a[href]')).toHaveLength(2)
})

test('markup made to stop the cleaner does not', () => {
  expect(cleanMarkup('<form><input name="removeAttribute"><input name="hasAttribute"></form>甲')).toBe('甲')
  expect(cleanMarkup(`乙${'<a'.repeat(50_000)}`)).toBe('乙')
})

test.each([
  [`onclick="return downFile('报价(1).pdf', this)"`, 'downFile', ['报价(1).pdf']],
  [
    `href="javascript:void(0)" onclick="event.stopPropagation(); downFile(&quot;a--&gt;b&quot;)"`,
    'downFile',
    ['a-->b'],
  ],
  [`href="javascript:void(downFile('%E5%9B%BE%201'))"`, 'downFile', ['图 1']],
  [`href="javascript:downFile('100%')"`, 'downFile', ['100%']],
  [`onclick="if (confirm('删除?')) deleteFile(12, 'a.pdf', $(this))"`, 'deleteFile', ['12', 'a.pdf']],
  [`href="javascript:void(0)"`, undefined, undefined],
])('the call in <a %s> is read', (attributes, name, values) => {
  const box = document.createElement('div')
  box.innerHTML = cleanMarkup(`<a ${attributes}>甲</a>`)
  const { call, arguments: given } = box.querySelector('a')!.dataset
  expect(call).toBe(name)
  expect(given && JSON.parse(decodeURIComponent(given))).toEqual(values)
})

test('a page that deletes nothing shows no control for it', async () => {
  const html = `<a onclick="downFile('x?fileName=a')">报价单</a><i onclick="deleteFile(12)">删除</i>`
  await startApp({ page: () => h(ServerMarkup, { html }) })
  await expect.element(page.getByText('报价单')).toBeVisible()
  await expect.element(page.getByText('删除')).not.toBeVisible()
})

async function show(html: string, approval = false) {
  const calls: unknown[] = []
  const onCall = (...call: unknown[]) => calls.push(call)
  const company = await startApp({ book: 'YYDK', page: () => h(ServerMarkup, { html, approval, onCall }) })
  return { company, calls }
}

test('calls inside the markup reach the page, attachments download by themselves', async () => {
  const saved = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
  const { company, calls } = await show(
    `<a href="#" onclick="downFile('/tqeweb/file/down?id=7&fileName=报价 单&1.pdf','x')">报价单</a>
     <span class="deleteSpan" onclick="deleteFile(12,'报价\\'s.pdf',this)">删除</span>`,
    true,
  )
  let asked = ''
  company.main('file/down', ({ fileName, dataSource }) => {
    asked = `${decodeURIComponent(fileName!)} ${dataSource}`
    return new Response('pdf')
  })
  await page.getByRole('button', { name: '删除' }).click()
  expect(calls).toEqual([['deleteFile', '12', "报价's.pdf"]])

  await page.getByRole('button', { name: '报价单' }).click()
  await expect
    .poll(() => saved.mock.contexts.map((link) => (link as HTMLAnchorElement).download))
    .toEqual(['报价 单&1.pdf'])
  expect(asked).toBe('报价 单&1.pdf dataSource3')

  net.answer = () => new Response('', { status: 500 })
  await page.getByRole('button', { name: '报价单' }).click()
  await expect.element(page.getByText('下载失败！')).toBeVisible()
  saved.mockRestore()
})

test('what looks like an attachment, but is an action, is not fetched', async () => {
  await show(`<a onclick="downFile('/tqeweb/contract/contractConfirm?contractNo=GX260007&fileName=图纸.pdf')">图纸</a>`)
  await page.getByRole('button', { name: '图纸' }).click()
  await expect.element(page.getByText('下载失败！')).toBeVisible()
  void downloadFrom(settings.qtbidurl, '../tqeweb/contract/contractConfirm?contractNo=GX260007')
  void downloadFrom(settings.bidurl, 'bidManage/updateApprove?taskId=77&agree=Y')
  void downFile('/ehs/app/ehs/ehsInspectionLog/refuse/10001/77/download')
  expect(net.sent.filter((url) => /contractConfirm|updateApprove|refuse/.test(url))).toEqual([])
})

test('a link leaves the app without a way back into it', async () => {
  const { company } = await show(
    `<a href="http://news.test/1">新闻</a><a href="/oa/static/upload/notice.html">通知</a>`,
  )
  company.app.get('/oa/static/upload/notice.html', (c) => c.html('<script>steal()</script>'))
  const link = page.getByRole('link', { name: '新闻' })
  await expect.element(link).toHaveAttribute('target', '_blank')
  await expect.element(link).toHaveAttribute('rel', 'noopener noreferrer')

  const saved = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
  await page.getByRole('link', { name: '通知' }).click()
  await expect
    .poll(() => saved.mock.contexts.map((one) => (one as HTMLAnchorElement).download))
    .toEqual(['notice.html'])
  saved.mockRestore()
})
