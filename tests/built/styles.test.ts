import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

test('the styles of a page reach no other page', () => {
  const pages = readdirSync('src/areas', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.vue'))
  expect(pages.filter((file) => /<style(?![^>]*\bscoped)/.test(readFileSync(`src/areas/${file}`, 'utf8')))).toEqual([])
})
