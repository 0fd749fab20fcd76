import { expect } from 'vitest'
import { page } from 'vitest/browser'
import type { Company } from '../../sandbox/company'
import { button } from '../hands'

/** Pays on the payment page, which is in a frame, or fails to. Without `answers`, the app does not hear the result. */
export async function atCashier(company: Company, act: 'pay' | 'cancel' | 'fail', answers = true) {
  const frame = page.getByTitle('支付', { exact: true })
  await expect.element(frame).toBeInTheDocument()
  const { src, contentWindow } = frame.element() as HTMLIFrameElement
  const answer = await (await company.fetch(new Request(`${src}&act=${act}`))).text()
  if (!answers) return
  const data = JSON.parse(/postMessage\((.*), '\*'\)/.exec(answer)![1]!)
  dispatchEvent(new MessageEvent('message', { data, origin: 'null', source: contentWindow }))
}

export const confirmPayment = () =>
  button('确认支付')
    .or(page.getByRole('button', { name: /^确认支付￥/ }))
    .click()
