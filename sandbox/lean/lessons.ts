import dayjs from 'dayjs'
import { type Company, perCompany } from '../company'
import { unit } from '../shared/departments'
import { nameOf, placeOf } from './staff'

export interface Course {
  id: string
  empNo: string
  /** "2026-03-01 09:30" */
  teachDate: string
  /** The department or work area of the listeners. */
  workId: string
  teachCount: number
  /** Whether its outline is from the company or a department. */
  object: string
  type: string
  remark: string
  given: boolean
  photos: string[]
}
/** The score of a listener for a lecturer and a month. */
interface Score {
  teacherId: string
  /** "2026-03" */
  month: string
  empNo: string
  score: number
  remark: string
}

export const lecturers: Record<string, string> = {
  '10006': '公司讲师',
  '10014': '部门讲师',
  '10016': '部门讲师',
  '10017': '部门讲师',
  '10018': '公司讲师',
  '10008': '部门讲师',
  '10015': '公司讲师',
}
export const directions = ['5S', '安全', 'TPM', '品质', '生产', '技能', '人事', '成本', '其他']
const themes: Record<string, string[]> = {
  '5S': ['工具定置管理', '工位清扫标准', '通道划线的意义'],
  安全: ['吊装作业十不吊', '灭火器的正确使用', '机床防护门联锁'],
  TPM: ['日常点检怎么做', '润滑五定', '异响的判断'],
  品质: ['首件检验要点', '焊缝外观缺陷识别'],
  成本: ['刀具寿命与成本', '电费从哪里来'],
}

/** The lessons of the last months and the next days, and the scores of the lecturers. */
function seed(company: Company) {
  const today = dayjs(company.now())
  const courses: Course[] = []
  const scores: Score[] = []
  const plan = (empNo: string, date: dayjs.Dayjs, state: 'given' | 'planned' | 'missed') => {
    const at = courses.length
    const type = Object.keys(themes)[at % 5]!
    courses.push({
      id: String(700 + at),
      empNo,
      // A missed one can be on the day of one that was given.
      teachDate: `${date.format('YYYY-MM-DD')} ${state === 'missed' ? '10:20' : ['08:10', '13:40', '16:30'][at % 3]}`,
      workId: ['1040', '104001', '1040', '1060'][at % 4]!,
      teachCount: 8 + ((at * 5) % 14),
      object: at % 3 ? '部门' : '公司',
      type,
      remark: themes[type]![at % themes[type]!.length]!,
      given: state === 'given',
      photos: state === 'given' ? ['/lean/clean.jpg', '/lean/oil.jpg'] : [],
    })
  }
  for (const [place, empNo] of Object.keys(lecturers).entries()) {
    for (let months = 0; months < 3; months++) {
      const first = today.startOf('month').subtract(months, 'month')
      for (let lesson = 0; lesson < 2; lesson++) {
        const date = first.add(place + lesson * 9, 'day')
        if (date.isBefore(today.startOf('day'))) plan(empNo, date, 'given')
      }
      if (!months) continue
      for (const [at, listener] of ['10007', '10016', '10017'].entries())
        if ((place + at) % 4 && listener !== empNo)
          scores.push({
            teacherId: empNo,
            month: first.format('YYYY-MM'),
            empNo: listener,
            score: 3 + ((place + at) % 3),
            remark: ['讲得清楚，例子贴近现场', '可以多留些提问时间', '很实用'][at]!,
          })
    }
  }
  // 10006 has a lesson to report today, some planned ones, and some that he has missed.
  plan('10006', today, 'planned')
  for (let days = 1; days < 8; days++) plan('10006', today.add(days, 'day'), 'planned')
  for (let days = 3; days < 7; days++) plan('10006', today.subtract(days, 'day'), 'missed')
  return { courses, scores }
}
export const lessons = perCompany(seed)

export const newestFirst = (a: Course, b: Course) => (a.teachDate < b.teachDate ? 1 : -1)
export const unitName = (id: string) => unit(id)?.name ?? ''

/** Further fields that follow from a course. */
export function about(company: Company, course: Course) {
  const date = dayjs(course.teachDate)
  const place = placeOf(company.person(course.empNo)!)
  return {
    name: nameOf(company, course.empNo),
    deptNo: place.deptNo,
    deptName: place.deptName,
    month: date.month() + 1,
    week: `第${Math.ceil((date.diff(date.startOf('year'), 'day') + 1) / 7)}周`,
    no: `JS${date.format('YYMM')}${course.id}`,
  }
}

/** The last month with this number. */
export function monthOf(company: Company, number = '') {
  const now = dayjs(company.now())
  const month = now.month(Number(number) - 1)
  return (month.isAfter(now, 'month') ? month.subtract(1, 'year') : month).format('YYYY-MM')
}
