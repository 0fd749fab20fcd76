import { expect } from 'vitest'
import type { Company } from '../../sandbox/company'
import { screen } from '../app'
import { button, openPage } from '../hands'

/** Signs an approver in and opens the task that shows this text. */
export async function openTask(company: Company, as: string, serviceId: string, text: string) {
  await openPage({ page: 'approve/approve-list-c', params: { title: '待办', serviceId }, as, company })
  await screen().getByText(text).first().click()
}
export async function agreeToTask() {
  await button('同意').click()
  await expect.element(screen().getByRole('img', { name: '同意' })).toBeVisible()
}
/** The next approver sends a document back, on `/sandbox`. */
export const sendBack = (company: Company, no: string) =>
  company.fetch(new Request(`http://x/sandbox/send-back/${no}`, { method: 'POST' }))
