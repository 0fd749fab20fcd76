/*
 * Takes the built app through one long session in WebKit: login by code, approvals, reports, an
 * outside system in a frame, and photos. The steps build on each other, since each step back must
 * uncover the window that the next tap needs. Functions handed to run and until work inside the
 * page, so they get outside values as arguments only. Without the needed packages the test is
 * skipped.
 */
import { setTimeout as pause } from 'node:timers/promises'
import { expect, onTestFinished, test } from 'vitest'
import { serveBuilt } from '../../build/served.js'
import { hasWebkit, openWebkit } from './webkit'

test('an employee decides, reads and takes photos on an iPhone', async ({ skip }) => {
  skip(!hasWebkit, 'it needs the packages webkit2gtk-driver and xvfb')
  const app = await serveBuilt({ name: 'iphone' })
  onTestFinished(app.close)
  const phone = await openWebkit(app.address!)
  onTestFinished(phone.close)

  await phone.fill('请输入账号', '10001')
  await phone.fill('请输入ERP密码', 'coal2026')
  await phone.tap('登 录')
  await phone.see('提 交')
  const codes: { code: string }[] = await phone.run(async () => (await fetch('/sandbox/codes')).json())
  await phone.fill('请输入验证码', codes[0]!.code)
  await phone.tap('提 交')
  await phone.see('首页')

  // After an automatic login, too, the main page asks for two steps back.
  await phone.open('?again')
  await phone.tap('审批')
  await phone.back()
  // A step that wrongly left the page would need a moment to do so. Without the pause the check
  // could pass too early.
  await pause(500)
  expect(await phone.run(() => location.search)).toBe('?again')

  await phone.tap('发运单')
  /** The first row, once that is not the decided one any more. */
  function first(decided?: string) {
    // Covered windows are inert, so the row comes from the window on top. While the decided row
    // still stands first the result is undefined, which keeps until waiting.
    const row = document.querySelector('#app > .window:not([inert]) .list button')?.textContent
    return row === decided ? undefined : row
  }
  const task = await phone.until(first)
  await phone.tap(task)
  await phone.tap('同意')
  await phone.see('已同意')
  await phone.back()
  await phone.see('待我审批的')
  await phone.until(first, task)

  await phone.back()
  await phone.tap('查询')
  await phone.tap('主材库存')
  // An untouched canvas consists of zeros only, so a single other byte proves that the chart has
  // been drawn.
  await phone.until(() => {
    const chart = document.querySelector('canvas')
    return chart
      ?.getContext('2d')
      ?.getImageData(0, 0, chart.width, chart.height)
      .data.some((colour) => colour)
  })

  await phone.back()
  await phone.tap('销售明细表')
  const isPinned = (position: string) =>
    getComputedStyle(document.querySelector('.table-body .pinned')!).position === position
  // The column is pinned at rest, released by scrolling down, and pinned again as soon as a finger
  // touches the table.
  await phone.until(isPinned, 'sticky')
  await phone.run(() => document.querySelector('.table-frame')!.scrollBy(0, 500))
  await phone.until(isPinned, 'static')
  await phone.run(() => void document.querySelector('.table-frame')!.dispatchEvent(new Event('pointerdown')))
  await phone.until(isPinned, 'sticky')

  await phone.back()
  await phone.tap('审批')
  await phone.tap('OA审批')
  // Each link that is tapped in an outside system adds an entry to the browser's history.
  const request = await phone.until(first)
  await phone.tap(request)
  await phone.tapInFrame('同意')
  await phone.tap('返回')
  await phone.tap(await phone.until(first, request))
  await phone.tapInFrame('同意')
  // This step back happens inside the frame, so it is the frame's load event that tells when it is
  // done. The handler is set first, or the event could be missed.
  await phone.run(
    () =>
      new Promise<void>((loaded) => {
        document.querySelector('iframe')!.onload = () => loaded()
        history.back()
      }),
  )
  await phone.back()
  await phone.until(first)
  await phone.back()
  await phone.see('首页')

  await phone.tap('业务')
  await phone.tap('我要曝光')
  // Tested several times, since a single picker can open by chance.
  for (const source of ['拍照', '从相册选择', '拍照', '从相册选择']) {
    await phone.tap('添加照片')
    await phone.choose('public/images/icon-192.png', source)
  }
  await phone.until(() => document.querySelectorAll('.photo img').length === 4)
})
