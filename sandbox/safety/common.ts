import dayjs from 'dayjs'
import { dayTime } from '@/core/clock'
import { bare, type Company, type Row } from '../company'
import { lineOf, unit } from '../shared/departments'
import { people } from '../shared/people'

/** A refusal by the safety server, also from actions that otherwise return a bare number or nothing. */
export const deny = (text: string) => bare({ code: 1, returnMessage: text })
export const denied = () => deny('您没有此操作的权限')
export const done = () => bare({ code: 0, returnMessage: '操作成功' })

/** One page of a list, by `pageNum` and `pageSize`. */
export const pageOf = (rows: unknown[], { pageNum = 1, pageSize = 10 }: Row) =>
  bare({ code: 0, rows: rows.slice((pageNum - 1) * pageSize, pageNum * pageSize), total: rows.length })

export const nameOf = (employeeNo?: string) => people.find((one) => one.employeeNo === employeeNo)?.name ?? ''

/** A time that many days after the company's current day. */
export const timeIn = ({ now }: Company, days: number, clock = '08:30:00') =>
  `${dayTime(dayjs(now()).add(days, 'day')).slice(0, 10)} ${clock}`

/** The unit of each level that a unit belongs to; null for the levels below it. */
export function placeOf(deptId: unknown) {
  const own = unit(deptId)
  const [company, factory, workArea, group] = lineOf(own)
  return {
    deptName: own?.name ?? null,
    deptLevel: own?.level ?? null,
    companyId: company?.id ?? null,
    factoryId: factory?.id ?? null,
    workAreaId: workArea?.id ?? null,
    groupId: group?.id ?? null,
    companyName: company?.name ?? null,
    factoryName: factory?.name ?? null,
    workAreaName: workArea?.name ?? null,
    groupName: group?.name ?? null,
  }
}

/** The safety officer of a unit: one for the whole group, but 设备部 has none. */
export const officerOf = (deptId: unknown) =>
  unit(deptId) && placeOf(deptId).factoryId !== '1080' ? '10006' : undefined

/** One to five photos as the forms send them. */
export function photosFit(text = '') {
  const photos = text.split(',').filter(Boolean)
  return photos.length > 0 && photos.length <= 5 && photos.every((photo) => photo.startsWith('/9j/'))
}
