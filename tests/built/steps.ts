import type { Page } from 'playwright'
import { needed } from '../../build/settings'

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** The settings without which no deployed app is built. */
export const companySettings: Record<string, string> = {
  ...Object.fromEntries(needed.map((name) => [name, `<${name}>`])),
  VITE_CASHIER: 'https://cashier.example/',
  // A developer's .env.deploy may set it.
  VITE_WEIXIN: '',
}

/** From the login form to the main window, as on an employee's first day with this phone. */
export async function logInByCode(page: Page, account: string) {
  await page.getByPlaceholder('请输入账号').last().fill(account)
  await page.getByPlaceholder('请输入ERP密码').last().fill('coal2026')
  await button(page, '登 录').last().click()
  const field = page.getByPlaceholder('请输入验证码')
  await field.waitFor()
  const codes = await page.evaluate(async () => (await fetch('/sandbox/codes')).json())
  await field.fill(codes[0].code)
  await button(page, '提 交').click()
  await button(page, '首页').waitFor()
}
