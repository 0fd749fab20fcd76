import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { startApp } from './app'
const wait = (ms: number) => new Promise((r) => setTimeout(r, ms))
test('shot', async () => {
  await startApp({ page: 'count/zgkh' })
  await page.getByText('张宏伟').click()
  await wait(300)
  await page.screenshot({ path: '__shots__/a.png' })
  await startApp({ page: 'count/zbap' })
  await page.getByRole('button', { name: '查询' }).click()
  await wait(500)
  await page.screenshot({ path: '__shots__/b.png' })
  await startApp({ page: 'count/gongjiao' })
  await page.getByLabelText('公交路线：').fill('12')
  await page.getByRole('button', { name: '查询' }).click()
  await wait(500)
  await page.screenshot({ path: '__shots__/c.png' })
  await startApp({ page: 'count/share' })
  await wait(500)
  await page.screenshot({ path: '__shots__/d.png' })
  expect(1).toBe(1)
})
