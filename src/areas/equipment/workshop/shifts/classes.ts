import dayjs from 'dayjs'
import { day } from '@/core/clock'
import { sameText } from '@/core/values'

/** 1 a hand-over, 2 a take-over. */
export type ShiftKind = 1 | 2

/**
 * A working shift in a machine's timetable; the server calls it a class. They are numbered from 1, and one that starts
 * later than it ends runs over midnight.
 */
export interface ShiftClass {
  classes: number | string
  /** "08:00" */
  officeHours: string
  offHours: string
}

/**
 * The two times by which the server finds the records of a class. For a hand-over `date` is the day on which the class
 * ends, and they are its own start and end. For a take-over it is the day on which the class begins, and the hand-over
 * is that of the class before.
 */
export function classTimes(kind: ShiftKind, date: string, chosen: ShiftClass, timetable: ShiftClass[]) {
  const at = (on: string, time: string) => `${on} ${time}:00`
  if (kind === 1) {
    const began = chosen.officeHours > chosen.offHours ? day(dayjs(date).subtract(1, 'day')) : date
    return { offDutyDate: at(date, chosen.offHours), onDutyDate: at(began, chosen.officeHours) }
  }
  const number = Number(chosen.classes) - 1 || timetable.length
  const before = timetable.find((one) => sameText(one.classes, number))
  return { offDutyDate: before ? at(date, before.offHours) : '', onDutyDate: at(date, chosen.officeHours) }
}
