import { expect, onTestFinished, test } from 'vitest'
import { cdp, page } from 'vitest/browser'
import { installed } from '@/areas/home/about/settings'
import { main } from '@/core/backends'
import { isSignedBy } from '@/phone/outside/app-package'
import { store } from '@/phone/store'
import { windows } from '@/phone/windows'
import { packageOf } from '../../sandbox/home/versions'
import { zip } from '../../sandbox/zip'
import { net, screen, startApp } from '../app'
import { agree, button, openPage, savedFiles, shows, toasted } from '../hands'

const pad = () => document.querySelector('.handbook-pad canvas')!
/** A stroke of the finger on the pad. */
async function draw(start = 30, length = 170) {
  // Waits until the sheet has come up and stands still.
  await button('重写').hover()
  const box = pad().getBoundingClientRect()
  const [x, y] = [box.x + start, box.y]
  const touch = (type: string, ...touchPoints: { x: number; y: number }[]) =>
    cdp().send('Input.dispatchTouchEvent', { type, touchPoints } as never)
  await touch('touchStart', { x, y: y + 60 })
  await touch('touchMove', { x: x + length / 2, y: y + 90 })
  await touch('touchMove', { x: x + length, y: y + 40 })
  await touch('touchEnd')
}

test('the handbook is signed once, also after a failure', async () => {
  const files = savedFiles()
  const posted: URLSearchParams[] = []
  await openPage({ page: 'tab-webview-my' })
  let dead = true
  net.answer = async (request) => {
    if (!request.url.includes('insertYdrz')) return undefined
    posted.push(new URLSearchParams(await request.clone().text()))
    if (dead) throw new TypeError('Failed to fetch')
    return undefined
  }
  await button('员工手册').click()
  const save = button('保存')
  await expect.element(save).toBeDisabled()
  await draw()
  await save.click()
  await toasted('网络连接失败，请重新尝试一下')
  expect(files()).toEqual([])

  // The signature is still there.
  dead = false
  await save.click()
  await expect.poll(files).toEqual(['member-book-v2.docx'])
  expect(posted.map((one) => one.get('photo')!.slice(0, 22))).toEqual(Array(2).fill('data:image/png;base64,'))

  await button('员工手册').click()
  await expect.poll(files).toHaveLength(2)
  expect(posted.slice(2).map(String)).toEqual(['userNo=10001'])
})

test('a signature stays whole when the phone is turned and its pad gets narrower', async () => {
  savedFiles()
  onTestFinished(() => page.viewport(390, 844))
  await openPage({ page: 'tab-webview-my' })
  let photo = ''
  net.answer = async (request) => {
    if (request.url.includes('insertYdrz')) photo = new URLSearchParams(await request.clone().text()).get('photo')!
    return undefined
  }
  await button('员工手册').click()
  await draw(30, 60)
  await draw(270, 60)
  await page.viewport(320, 844)
  await expect.poll(() => pad().clientWidth).toBeLessThan(320)
  await button('保存').click()
  await expect.poll(() => photo).not.toBe('')

  const picture = await createImageBitmap(await (await fetch(photo)).blob())
  const context = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!
  context.drawImage(picture, 0, 0)
  const inked = Array.from({ length: picture.width }, (_, x) =>
    context.getImageData(x, 0, 1, picture.height).data.some(Boolean),
  )
  const strokes = inked.filter((now, x) => now && !inked[x - 1])
  expect(strokes).toHaveLength(2)
  // The second stroke ends before the edge.
  expect(inked.at(-1)).toBe(false)
})

test('after a logout, no message comes from a request that was pending', async () => {
  savedFiles()
  await openPage({ page: 'tab-webview-my' })
  let noted = () => {}
  net.answer = ({ url }) => {
    if (url.includes('getIsSignature')) return Response.json({ returnCode: 0, object: { state: 'true' } })
    if (!url.includes('insertYdrz')) return undefined
    return new Promise((answer) => (noted = () => answer(Response.json({ returnCode: 0 }))))
  }
  await button('员工手册').click()
  await button('退出登录').click()
  await agree('确定要退出登录吗？')
  await expect.element(button('登 录')).toBeVisible()
  noted()
  await expect.poll(() => net.open).toBe(0)
  // Its answer comes after that one.
  await main.read('krvxYdrz/getIsSignature')
  expect(page.getByText('登录状态已改变').elements()).toEqual([])
})

/** Opens a page after a newer version was published. */
async function openOutdated(path: string, offered = 'own') {
  const company = await startApp({ page: () => null })
  const version = new URLSearchParams({ number: '2.0', offered })
  await company.fetch(new Request('http://x/sandbox/version', { method: 'POST', body: version }))
  await openPage({ page: path, company })
}

test('a newer version is offered; its download shows the progress, and logs the user out', async () => {
  const files = savedFiles()
  await openOutdated('main')
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await shows('V2.0')
  await screen().getByRole('button', { name: '版本更新 有新版本' }).click()

  let finish = () => {}
  const half = 2049 * 512
  net.answer = (request) =>
    request.url.endsWith('/DownLoadApp')
      ? new Response(
          new ReadableStream({
            start(stream) {
              stream.enqueue(packageOf('own').slice(0, half))
              finish = () => {
                stream.enqueue(packageOf('own').slice(half))
                stream.close()
              }
            },
          }),
        )
      : undefined
  await button('去更新').click()
  await expect.element(page.getByText('已下载50%')).toBeVisible()
  expect(store.get('username')).toBeNull()
  expect(windows.map(({ id }) => id)).toEqual(['my/update'])
  finish()
  await expect.element(screen().getByPlaceholder('请输入账号')).toBeVisible()
  await shows('新版本已保存到手机的下载文件夹')
  expect(files()).toEqual(['Movira.apk'])
})

test('a version that is published during the day is shown when the tab is opened', async () => {
  const company = await openPage({ page: 'main' })
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await shows('V1.0.3.1')
  await company.fetch(
    new Request('http://x/sandbox/version', { method: 'POST', body: new URLSearchParams({ number: '2.0' }) }),
  )
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await shows('V2.0')
  await expect.element(screen().getByRole('button', { name: '版本更新 有新版本' })).toBeVisible()
})

test('the newest version offers no update, which would only log the user out', async () => {
  await openPage({ page: 'my/update' })
  await shows('已是最新版本')
  await expect.element(button('去更新')).not.toBeInTheDocument()
})

test('without a known certificate, no package is offered', async () => {
  const { certificates } = installed
  installed.certificates = []
  onTestFinished(() => void (installed.certificates = certificates))
  await openOutdated('my/update')
  await shows('2.0')
  await expect.element(button('去更新')).not.toBeInTheDocument()
})

test.each(['foreign', 'broken'])('a %s package is not saved, and the login page opens', async (offered) => {
  const files = savedFiles()
  await openOutdated('my/update', offered)
  await button('去更新').click()
  await agree('下载失败！')
  await expect.element(screen().getByPlaceholder('请输入账号')).toBeVisible()
  expect(files()).toEqual([])
})

test('a package is accepted only if all its certificates are known', async () => {
  const known = installed.certificates
  const blob = (bytes: Uint8Array) => new Blob([bytes as BlobPart])
  expect(await isSignedBy(blob(packageOf('own')), known)).toBe(true)
  expect(await isSignedBy(blob(packageOf('foreign')), known)).toBe(false)
  expect(await isSignedBy(blob(packageOf('own', 'foreign')), known)).toBe(false)
  await expect(isSignedBy(blob(zip({ 'classes.dex': new Uint8Array(99) })), known)).rejects.toThrow('not signed')
  await expect(isSignedBy(blob(packageOf('own').slice(0, -30)), known)).rejects.toThrow('not a package')
})
