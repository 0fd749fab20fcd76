import { expect, test } from 'vitest'
import { openCompany } from '../sandbox/company'

test('an action that two areas answer stops the sandbox', async () => {
  const { main, safety } = await openCompany()
  expect(() => main('aqhb/bginsert', () => ({}))).toThrow('aqhb/bginsert')
  safety('app/trial/:id', () => ({}))
  expect(() => safety('/app/trial/:number', () => ({}))).toThrow('app/trial')
})
