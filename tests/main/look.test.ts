import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { startApp } from '../app'

const shot = async (name: string, width = 390) => {
  await new Promise((done) => setTimeout(done, 400))
  await page.screenshot({ path: `__shots__/${name}-${width}.png` })
}
test('look', async () => {
  for (const width of [390, 320]) {
    await page.viewport(width, 844)
    await startApp({ page: 'main', as: '90001' })
    await expect.element(page.getByRole('heading', { name: '掌上办公' })).toBeVisible()
    await shot('home', width)
    for (const name of ['审批', '查询', '业务', '我的']) {
      await page.getByRole('button', { name, exact: true }).click()
      await shot({ 审批: 'approve', 查询: 'query', 业务: 'service', 我的: 'my' }[name]!, width)
    }
  }
}, 60000)
