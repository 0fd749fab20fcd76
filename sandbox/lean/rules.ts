import dayjs from 'dayjs'
import { type Company, perCompany } from '../company'
import { improvements } from '../shared/improvements'

/** The numbers of new records, with the employees who got them. */
const drawn = perCompany(() => new Map<string, string>())

export function draw(company: Company, kind: 'BA' | 'KT' | 'GX') {
  const numbers = drawn(company)
  const id = `${kind}${dayjs(company.now()).format('YYYYMMDD')}${900 + numbers.size}`
  numbers.set(id, company.employee())
  return id
}
export const isMine = (company: Company, id: string) => drawn(company).get(id) === company.employee()

/** Turns "2026-4-01", as some pages send it, into "2026-04-01". */
const sortable = (date: string) => date.replace(/-(\d)(?=-|$)/g, '-0$1')
/** Whether a date lies in a range, including the last day or month. */
export const within = (date: string, from = '', to = '') =>
  date >= sortable(from) && (!to || date.slice(0, to.length) <= sortable(to))

/** Why a record cannot be submitted with its members. */
export function wrongMembers(company: Company, id: string) {
  const list = improvements(company).members.get(id) ?? []
  if (!list.length) return '请先添加参与人员'
  if (Math.abs(list.reduce((all, { weight }) => all + weight, 0) - 1) > 0.0501) return '权重之和不等于1'
}
