/*
 * Pins down how replies of the back ends are judged and unpacked, how values are put into
 * addresses and form bodies, and how the value helpers treat blanks and odd numbers. The reply
 * tests start the app and feed raw text through one helper, which returns the parsed reply for
 * comparison. The remaining tests call pure functions and need no app.
 */
import { expect, test } from 'vitest'
import { form, main, notRefused, type Options, path, safety } from '@/core/backends'
import { money, sameText, sum, words } from '@/core/values'
import { net, startApp } from '../app'

/**
 * Gives the same body to whatever request follows. The three display options are off by default,
 * and the caller's options are spread last so that they can override them.
 */
async function answered(body: string, request: typeof main.read, options?: Options) {
  net.answer = () => new Response(body)
  return request('any', {}, { waiting: false, refusal: false, failure: false, ...options })
}
const expired = '{"success":false,"msg":"登录已超时"}'

test('what counts as success on each back end', async () => {
  await startApp()
  const unread = { success: notRefused }
  const cases: [typeof main.read, Options, yes: string[], no: string[]][] = [
    [
      main.change,
      {},
      ['{"returnCode":0}', '{"returnCode":"0"}'],
      [expired, '{}', 'null', '', '0', '{"returnCode":""}'],
    ],
    [main.change, { ...unread, reply: 'any' }, ['', '{}', 'ok'], [expired, '{"returnCode":1}', '<!DOCTYPE html>']],
    [safety.read, {}, ['[]', 'null', '', '0', '{"id":3,"code":"GW7"}'], [expired, '{"code":500}', '<html>']],
    [safety.change, {}, ['{"code":0}', '1', '{"imgUrl":"a"}'], [expired, '{"code":1,"id":3}', '0', '-1', '', '{}']],
    [safety.change, unread, ['', 'null', '0'], [expired, '{"code":500,"msg":"无权限"}']],
  ]
  // The reply must be ok exactly when its body is in the first list. The body is also passed as
  // the message, so that a failure names it.
  for (const [request, options, yes, no] of cases)
    for (const body of [...yes, ...no])
      expect((await answered(body, request, options)).ok, body).toBe(yes.includes(body))
})

test('rows and records of the safety back end stand where pages look for them, without null rows', async () => {
  await startApp()
  // A bare list, a list under rows and a list under list all end up as the same single bean.
  for (const body of ['[{"id":1},null]', '{"rows":[null,{"id":1}],"total":1}', '{"code":0,"list":[{"id":1}]}'])
    expect((await answered(body, safety.read)).beans).toEqual([{ id: 1 }])
  // The list of records loses its null, but the list of numbers keeps it, so 5 stays in third
  // place.
  const { object } = await answered('{"steps":[null,{"id":1}],"months":[3,null,5]}', safety.read)
  expect(object).toEqual({ steps: [{ id: 1 }], months: [3, null, 5] })
  // An empty record counts as no record.
  expect((await answered('{}', safety.read)).object).toBeUndefined()
  expect(await answered('{"code":500,"msg":"无权限"}', safety.read)).toMatchObject({ returnMessage: '无权限' })
})

test('a value cannot change the path it stands in; rows travel in nested fields', () => {
  const address = new URL(path`refuse/${7}/${'a/b ?#%+'}/${'../..'}/${null}`, 'http://ehs/')
  // The path is split before it is decoded, so the encoded slash in 'a/b ?#%+' stays inside its
  // segment. The dots and slash of '../..' arrive as full-width characters, and null leaves an
  // empty segment.
  expect(address.pathname.split('/').map(decodeURIComponent)).toEqual(['', 'refuse', '7', 'a/b ?#%+', '．．/．．', ''])
  // Records in a list become indexed names, a null becomes empty text, and a list of plain values
  // is joined with commas.
  expect([...form({ itemS: [{ description: '漏液', id: null }, { description: 'a&b' }], ids: [1, 2] })]).toEqual([
    ['itemS[0][description]', '漏液'],
    ['itemS[0][id]', ''],
    ['itemS[1][description]', 'a&b'],
    ['ids', '1,2'],
  ])
})

test('odd values are harmless', () => {
  const total = (...cells: unknown[]) => sum(cells, (cell) => cell)
  // The thousands comma is ignored and the blanks and the word add nothing: 1234.5 + 0.1 + 0.2 =
  // 1234.8.
  expect(total('1,234.50', '', null, '待定', 0.1, '0.2')).toBe(1234.8)
  expect(total(987654321.1, 0.2)).toBe(987654321.3)
  // 1.005 has to round up although its binary value lies slightly below, and -0.001 must not show
  // a minus sign.
  expect([total(1, 0.005), total(-0.001), total()].map(money)).toEqual(['1.01', '0.00', '0.00'])
  // Zero is a value and stays, while null and undefined vanish together with the space at the
  // edge.
  expect(words`${null} 数量:${0}${undefined}`).toBe('数量:0')
  expect([sameText(1, '1'), sameText(0, ''), sameText(null, '')]).toEqual([true, false, true])
})
