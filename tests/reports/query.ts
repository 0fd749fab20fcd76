import { screen } from '../app'

/** Brings the fields of a report back, which fold with its answer. */
export async function unfold() {
  const line = screen().getByRole('button', { name: /筛选$/ })
  if (line.elements().length) await line.click()
}
export async function query() {
  await unfold()
  await screen().getByRole('button', { name: '查询', exact: true }).click()
}
