import { screen } from '../app'

/** Unfolds the search fields of a report, which fold when its answer arrives. */
export async function unfold() {
  const line = screen().getByRole('button', { name: /筛选$/ })
  if (line.elements().length) await line.click()
}
export async function query() {
  await unfold()
  await screen().getByRole('button', { name: '查询', exact: true }).click()
}
