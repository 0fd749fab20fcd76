import { expect, onTestFinished, test } from 'vitest'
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
