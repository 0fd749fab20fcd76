import dayjs from 'dayjs'
import { type Company, perCompany } from '../company'
import { improvements } from '../shared/improvements'

/** Who has drawn each number; what he saves under it, and its members, are found by it. */
const drawn = perCompany(() => new Map<string, string>())

export function draw(company: Company, kind: 'BA' | 'KT' | 'GX') {
  const numbers = drawn(company)
  const id = `${kind}${dayjs(company.now()).format('YYYYMMDD')}${900 + numbers.size}`
  numbers.set(id, company.employee())
  return id
}
export const isMine = (company: Company, id: string) => drawn(company).get(id) === company.employee()

/** "2026-4-01", as some pages write a day, in the form that sorts. */
const sortable = (date: string) => date.replace(/-(\d)(?=-|$)/g, '-0$1')
/** The last day, or month, counts in. */
export const within = (date: string, from = '', to = '') =>
  date >= sortable(from) && (!to || date.slice(0, to.length) <= sortable(to))

/** Why the members under a number cannot be those of what is handed in. */
export function wrongMembers(company: Company, id: string) {
  const list = improvements(company).members.get(id) ?? []
  if (!list.length) return '请先添加参与人员'
  if (Math.abs(list.reduce((all, { weight }) => all + weight, 0) - 1) > 0.0501) return '权重之和不等于1'
}
