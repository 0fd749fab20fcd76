/*
 * Opens one approval page, clicks two points at the same height on its chart and saves a
 * screenshot after each; with no assertion in it, the test fails only when a step throws or takes
 * too long.
 */
import { test } from 'vitest'
import { page } from 'vitest/browser'
import { startApp } from '../../app'
const wait = (ms: number) => new Promise((r) => setTimeout(r, ms))
test('x', async () => {
  await startApp({ page: 'approve/approve-zjcs-detail', params: { billNo: 'TB20260052', processCode: 'ZJCS' } })
  await wait(1500)
  document.querySelector('.page')!.scrollTo(0, 9999)
  const canvas = page.elementLocator(document.querySelector('.chart canvas')!)
  await canvas.click({ position: { x: 255, y: 68 } })
  await wait(800)
  await page.screenshot({ path: 'funnel.png' })
  await canvas.click({ position: { x: 208, y: 68 } })
  await wait(800)
  console.log(document.querySelector('.chart')!.innerHTML.slice(900, 4000))
  await page.screenshot({ path: 'data.png' })
})
