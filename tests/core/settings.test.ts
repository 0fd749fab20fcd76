/*
 * Checks the addresses that the settings build for requests and photos, and that the example
 * environment file covers the variables which the sources use. The address tests read the account
 * book and token from the store, so local storage is emptied before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import example from '../../.env.example?raw'
import { getBidUrlNoParameter, getRepairImgUrl, getUrl, getUrlNoParameter } from '@/core/settings'
import { store } from '@/phone/store'

beforeEach(() => localStorage.clear())
const base = `${location.origin}/tqeweb/`

// A book without an entry of its own gets the default company. 'toString' is among them because a
// plain object inherits a property of that name.
test.each([
  ['', 'dataSource=dataSource1&companyCode=100'],
  ['JT', 'dataSource=dataSource1&companyCode=100'],
  ['YYDK', 'dataSource=dataSource3&companyCode=105'],
  ['GXGS', 'dataSource=dataSource4&companyCode=125'],
  ['toString', 'dataSource=dataSource1&companyCode=100'],
])('requests of account book "%s" name its company', (book, company) => {
  store.set('companyType', book)
  // No token is stored yet, so the address carries the text "null".
  expect(getUrlNoParameter('app/push/updateBadge')).toBe(`${base}app/push/updateBadge?tokenName=null&${company}`)
  store.set('tokenName', 'T&1')
  expect(getUrl('identifycode/get?empNo=10001')).toBe(`${base}identifycode/get?empNo=10001&tokenName=T%261&${company}`)
  expect(getBidUrlNoParameter('bid/list')).toBe(`${location.origin}/tqebidadminweb/bid/list?tokenName=T%261`)
})

test('a photo is asked for by its name, in the folder where it lies', () => {
  // The slash still separates folders, while the space and # are encoded; a bare # would cut off
  // the rest of the address.
  expect(getRepairImgUrl('2026/支架 1#.jpg')).toBe(`${location.origin}/uploadfile/2026/%E6%94%AF%E6%9E%B6%201%23.jpg`)
})

test('.env.example names every setting', () => {
  const sources = import.meta.glob<string>(['/src/**/*.{ts,vue}', '/build/*.ts'], {
    query: '?raw',
    import: 'default',
    eager: true,
  })
  // A name that is completed at run time matches only up to its fixed beginning, which is why the
  // comparison below uses startsWith.
  const used = Object.values(sources).flatMap((text) => text.match(/VITE_[A-Z_]+(\d|\b)/g) ?? [])
  // Guards against a glob or pattern that finds nothing, which would let the last check pass on an
  // empty list.
  expect(used.length).toBeGreaterThan(30)
  const known = example.match(/^VITE_\w+/gm)!
  expect(used.filter((name) => !known.some((one) => one.startsWith(name)))).toEqual([])
})
