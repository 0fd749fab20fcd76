import dayjs from 'dayjs'
import { day } from './clock'
import { atMost, dateOf, equals, isEmpty, isFilled, isSet, less, orElse, toNumber, toText, twoDecimals } from './values'

// Templates that the server sends can call every function exported here and in `codes`: do not change their names or
// results. A page that needs one gives it a plain name.
export * from './codes'

type Value = unknown

// Conditions of a template's blocks.
export { equals as eq, equals as if_eq, isSet as isRead }
export { isEmpty as isHaveDate, isFilled as isHavePhoto, isFilled as checkButId }
export const IsY = (value: Value) => equals(value, 'Y')
export const compareTwoNum = (value: Value) => equals(value, 1)
export const isReveive = (quantity: Value, received: Value) => !equals(received, '') && equals(received, quantity)
export const if_eqRouter = (kind: Value) => kind === '判断题' || kind === '单选题'

/** A missing list counts as one item. */
const length = (list: Value) => (Array.isArray(list) ? list.length : 1)
export const checkButLength = (list: Value) => length(list) >= 1 && length(list) <= 4
export const checkButIs41 = (position: Value) => addOne(position) % 4 === 1
export const checkButIs42 = (list: Value, position: Value) =>
  addOne(position) === length(list) || addOne(position) % 4 === 0
export const if_array_multi = (list: Value) => length(list) > 1

/** Unlike the other comparisons this one is strict: 1 and "1" differ. */
export const ne = (a: Value, b: Value) => a !== b
export const lt = less
export const lte = atMost
export const gt = (a: Value, b: Value) => less(b, a)
export const gte = (a: Value, b: Value) => atMost(b, a)
export { lt as if_lt, lte as if_lteq, gt as if_gt, gte as if_gteq }
export const unless_eq = (value: Value, compare: Value) => !equals(value, compare)
export const unless_lt = (value: Value, compare: Value) => !lt(value, compare)
export const unless_lteq = (value: Value, compare: Value) => !lte(value, compare)
export const unless_gt = (value: Value, compare: Value) => !gt(value, compare)
export const unless_gteq = (value: Value, compare: Value) => !gte(value, compare)
export const and = <A, B>(a: A, b: B) => (isSet(a) ? b : a)
export const or = <A, B>(a: A, b: B) => (isSet(a) ? a : b)

// Numbers.
const orZero = (value: Value) => toNumber(value) || 0
export const addOne = (position: Value) => toNumber(position) + 1
export const index = addOne
export const index1 = <T>(position: T) => position
export const toIndex = (key: Value) => parseInt(String(key), 10) + 1 || ''
export const add = (a: Value, b: Value) =>
  typeof a === 'string' || typeof b === 'string' ? toText(a) + toText(b) : toNumber(a) + toNumber(b)
export const subtract = (a: Value, b: Value) => toNumber(a) - toNumber(b)
export const multiply = (a: Value, b: Value) => toNumber(a) * toNumber(b)
export const divide = (a: Value, b: Value) => toNumber(a) / toNumber(b)
export const divide100 = (a: Value) => toNumber(a) / 100
export const floor = (a: Value) => Math.floor(toNumber(a))
export const ceil = (a: Value) => Math.ceil(toNumber(a))
export const round = (a: Value) => Math.round(toNumber(a))
export const subtracts = (value: Value, a: Value, b: Value) => orZero(value) - orZero(a) - orZero(b)
const amount = (value: Value) => (isEmpty(value) ? 0 : toNumber(value))
/** Balance: `a` less `b` plus `c`. */
export const dqzhye = (a: Value, b: Value, c: Value) => twoDecimals(amount(a) - amount(b) + amount(c))
export const percent = (value: Value) => twoDecimals(toNumber(value) / 100)
export const percentFiexd = (ratio: Value) => (toNumber(ratio) > 1 ? '100' : twoDecimals(toNumber(ratio) * 100))
export { percentFiexd as toFxedm, percentFiexd as toFxedmTwo }
/** The change from a base in percent. */
export function jSBfb(value: Value, base: Value) {
  if (parseInt(String(base), 10) === 0) return '0%'
  const [now, before] = [parseFloat(String(value)), parseFloat(String(base))]
  return twoDecimals(((now - before) / before) * 100).replace(/\d$/, '$&%')
}
export const randomColor = (position: Value) => ['#d14850', '#e69b02'][toNumber(position) % 3] ?? '#35b87f'
export const splitClass = (position: Value) => (toNumber(position) % 2 ? 'split' : '')

// Dates, as the servers write them: "2026-03-01 08:30:00".
export { dateOf as getymd, dateOf as tblDateFmt, dateOf as subDate }
export const acToday = (date: Value) => dateOf(date) === day(new Date())
export const messageDateSub = (time: Value) =>
  isEmpty(time) ? '' : acToday(time) ? toText(time).slice(11, 16) : dateOf(time)
/** Hours that a repair has taken; in state 3 it is finished. */
export function repairTime(state: Value, reported: Value, finished: Value, now: Value) {
  const end = equals(state, 3) ? finished : now
  const hours = dayjs(toText(end)).diff(dayjs(toText(reported))) / 3_600_000
  return Number.isNaN(hours) ? '' : `${twoDecimals(hours)}小时`
}

// Texts.
export const concatDept = (first: Value, ...deeper: Value[]) =>
  (isEmpty(first) ? '' : toText(first)) +
  deeper
    .filter(isFilled)
    .map((level) => ` ${level}`)
    .join('')
export { orElse as isXXX }
export const adaptDeptName2 = (department: Value, employee: Value) => orElse(employee, department)
export const picDecodeBase64 = (jpeg: Value) => `data:image/jpeg;base64,${toText(jpeg)}`
export function messageId(text: Value) {
  const [first = '', second = '', state] = toText(text).split(',')
  return `${first} , ${second} , ${equals(state, 1) ? '未交班' : '未接班'}`
}
export function i2c(kind: Value, position: Value, answer: Value) {
  if (kind === '判断题') return answer === '是' ? 'Y' : 'N'
  return 'ABCDEFGHIJKLMNOPQRSTUVWXYZ'[toNumber(position)] ?? ''
}

// These return HTML, which templates insert without escaping it.
const escaped = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`)
/** A department's name for an avatar; four letters are set in two lines. */
export function adaptDeptName(department: Value, employee: Value) {
  const name = toText(isEmpty(department) ? employee : department)
  if (isEmpty(department) || name.length < 4) return escaped(name)
  return `<div class="text-four">${escaped(name.slice(0, 2))}<br>${escaped(name.slice(2, 4))}</div>`
}
export const html = toText
export const safeString = (text: Value) => (isSet(text) ? toText(text) : '')
export const ternary = (text: Value, fallback: Value) => toText(isSet(text) ? text : fallback)
export const shrink = (text: Value, most: number) =>
  toText(text).length > most ? `${toText(text).slice(0, most)}..` : toText(text)
export const subStr = (text: Value, start: number, end: number) =>
  toText(text).length > Math.max(start, end) ? toText(text).slice(start, end) : toText(text)
