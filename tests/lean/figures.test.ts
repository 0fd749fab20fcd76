/*
 * Checks which filter the statistics page sends, for the first query and when scrolling loads more
 * rows, and then opens the details of a topic. The requests recorded by `sent` are the evidence,
 * since the rows alone would not show the filter.
 */
import { expect, test } from 'vitest'
import { screen } from '../app'
import { button, choose, openPage, sent, shows, titled } from '../hands'

test('statistics begin with the last month, and further pages keep the filter of the last query', async () => {
  await openPage({ page: 'count/jy-raw-datatable', as: '10005', now: '2027-01-15T08:00:00' })
  await choose('提案类别', '安全')
  await button('查询').click()
  await expect.element(screen().getByRole('article').first()).toBeVisible()
  await screen().getByText('筛选').click()
  await choose('提案类别', '5S')
  // On 15 January 2027 the range runs from 1 December to 1 January; the end has its month without
  // a leading zero. There is a single request, as choosing 5S without 查询 sends nothing.
  const asked = { empNo: '10005', type1: 'T1', parm: '2026-12-01', parm1: '2027-1-01', pageNumber: '1' }
  expect(sent('rawData/getList')).toMatchObject([asked])

  // All categories have more rows than a page.
  await choose('提案类别', '全部')
  await button('查询').click()
  await expect.poll(() => screen().getByRole('article').elements().length).toBeGreaterThanOrEqual(10)
  await screen().getByText('筛选').click()
  await choose('提案类别', '5S')
  // Showing the last row loads the next page. 5S is chosen by now but not queried, so its T5 must
  // not appear in the requests after the first.
  screen().getByRole('article').last().element().scrollIntoView()
  await expect.poll(() => sent('rawData/getList').length).toBeGreaterThan(2)
  expect(
    sent('rawData/getList')
      .slice(1)
      .map(({ type1 }) => type1),
  ).not.toContain('T5')

  await screen().getByText('课题', { exact: true }).first().click()
  await button('查看改善详情').click()
  await titled('改善详情')
  await shows('改善课题')
})
