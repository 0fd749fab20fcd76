import { expect, test } from 'vitest'
import { openCompany } from '../sandbox/company'

test('an action that two areas answer stops the sandbox', async () => {
  const { main, safety } = await openCompany()
  expect(() => main('aqhb/bginsert', () => ({}))).toThrow('aqhb/bginsert')
  safety('app/trial/:id', () => ({}))
  expect(() => safety('/app/trial/:number', () => ({}))).toThrow('app/trial')
})

test("an area's own cell takes the place of the one that announced it", async () => {
  const { menu, cells } = await openCompany()
  const announced = { id: 'later', text: '待建', group: '试验', url: 'service/later', coming: {} }
  cells.service.unshift(announced)
  menu('service', { id: 'built', text: '已建', group: '试验', url: announced.url })
  expect(cells.service.filter(({ url }) => url === announced.url)).toEqual([cells.service[0]])
  expect(cells.service[0]!.id).toBe('built')
})
