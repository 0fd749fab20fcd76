import { expect, test } from 'vitest'
import { afterSale } from '../../sandbox/aftersale/cases'
import { startApp } from '../app'
import { ask } from '../hands'

test('every list has more than two pages, also in the first minutes of a month', async () => {
  const company = await startApp({ now: '2026-03-01T00:10:00' })
  const lists: [string, string, Record<string, string>?][] = [
    ['10008', 'app/ExceptionInfo/getList'],
    ['10004', 'app/ExceptionInfo/getList'],
    ['10010', 'app/ExceptionInfo/getList', { audStatus: 'M' }],
    ['10003', 'app/ExceptionInfo/getList', { audStatus: 'N' }],
    ['10007', 'app/ExceptionInfo/queryAllOldOrder'],
    ['10009', 'app/feedbackTableVindicate/getList'],
    ['10003', 'shzlwtwh/getList', { startDate: '2026-03-01', endDate: '2026-03-02' }],
  ]
  for (const [as, action, fields] of lists)
    expect((await ask(company, as, action, { ...fields, limit: '99' })).beans.length, action).toBeGreaterThan(20)
  expect(new Set(afterSale(company).requests.map(({ state }) => state)).size).toBe(8)
})

test('every mine has the same cases at every hour', async () => {
  async function minesAt(now: string) {
    const { reports } = afterSale(await startApp({ now }))
    return reports.map(({ snapshot }) => snapshot.cid).sort()
  }
  expect(await minesAt('2026-12-29T04:45')).toEqual(await minesAt('2026-12-29T03:00'))
})

test.for([
  ['the engineer passes his own report', '10008', 'M', 'ExceptionInfo/updateAudit', { audStatus: 'N' }],
  ['the second level goes first', '10003', 'M', 'ExceptionInfo/updateAudit', { audStatus: 'Y' }],
  ['a rejected report is submitted again', '10008', 'F', 'ExceptionInfo/saveVerify', { audStatus: 'M' }],
  ['a colleague submits', '10011', 'U', 'ExceptionInfo/saveVerify', { audStatus: 'M' }],
  ['a submitted report is rewritten', '10008', 'M', 'ExceptionInfo/updateExceptionInfo', { audStatus: 'U' }],
  ['parts return before the audit', '10008', 'N', 'factoryReset/addFactoryTime', { 'itemS[0][stateInsert]': 'FC' }],
  ['the engineer ships', '10008', 'Y', 'factoryReset/addFactoryTime', { 'itemS[0][stateInsert]': 'FY' }],
] as const)('the company refuses: %s', async ([, as, state, action, fields]) => {
  const company = await startApp()
  const { eid } = afterSale(company).reports.find((one) => one.audStatus === state && one.userCode === '10008')!
  expect(await ask(company, as, `app/${action}`, { eid, eId: eid, ...fields })).toMatchObject({ returnCode: 1 })
})
