import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { startApp } from './app'

test('starts', async () => {
  await startApp({ page: 'login' })
  await expect.element(page.getByRole('heading', { name: '登录' })).toBeVisible()
})
