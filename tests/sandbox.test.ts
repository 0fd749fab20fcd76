import { expect, onTestFinished, test } from 'vitest'
import { dayTime } from '@/core/clock'
import { openCompany } from '../sandbox/company'
import { companyOf } from '../sandbox/visitors'

test('an action that two areas answer stops the sandbox', async () => {
  const { main, safety } = await openCompany()
  expect(() => main('aqhb/bginsert', () => ({}))).toThrow('aqhb/bginsert')
  safety('app/trial/:id', () => ({}))
  expect(() => safety('/app/trial/:number', () => ({}))).toThrow('app/trial')
})

test('the company of a visitor is kept while he uses it, however many come after him', async () => {
  const his = companyOf('he')
  const { visits } = globalThis as unknown as { visits: Map<string, unknown> }
  onTestFinished(() => visits.clear())
  for (let guest = 1; guest < 100; guest++) visits.set(`guest ${guest}`, { open: openCompany, company: his })
  void companyOf('he')
  for (const newcomer of ['first', 'second']) await companyOf(newcomer)
  expect(visits.size).toBe(100)
  expect(companyOf('he')).toBe(his)
})

test("the clock takes and shows the company's time, wherever the browser is", async () => {
  const { fetch, now } = await openCompany()
  const time = '2026-03-14T19:50'
  const reply = await fetch(new Request('http://x/sandbox/clock', { method: 'POST', body: time }))
  expect([await reply.text(), dayTime(now())]).toEqual(['2026-03-14 19:50', '2026-03-14 19:50:00'])
})
