/*
 * Assembles the home area: it registers the neighbouring modules on the company, then adds the
 * greeting, the newest title of each column and the employee's choice of columns. The choices live
 * in a map made per call, so companies do not share them.
 */
import { columns } from '@/areas/home/columns'
import { type Company, refuse } from '../company'
import { documents, newestDocument } from './documents'
import { events } from './events'
import { readingLog } from './handbook'
import { newestNotice, notices } from './notices'
import { personalData } from './personal'
import { versions } from './versions'

/**
 * The bounds are whole hours: 4 and 19 give the evening greeting, 5 the morning, 11 and 12 noon,
 * 13 to 18 the afternoon.
 */
function greeting(hour: number) {
  if (hour < 5 || hour >= 19) return '晚上好'
  if (hour < 11) return '早上好'
  return hour < 13 ? '中午好' : '下午好'
}

export default (company: Company) => {
  const { main, employee, actor, now } = company
  notices(company)
  documents(company)
  readingLog(company)
  versions(company)
  personalData(company)
  events(company)

  main('myinfo/getTips', ({ empNo }) =>
    empNo && empNo === employee()
      ? { object: { TIPS: `${actor()!.name}，${greeting(now().getHours())}！安全生产，从我做起` } }
      : refuse('没有找到该员工'),
  )

  // A column without notices gets null, because JSON would drop a key whose value is undefined.
  const titles = () =>
    Object.fromEntries(
      columns.map(({ code, topicId }) => [code, code === 'zxsw' ? newestDocument : (newestNotice(topicId) ?? null)]),
    )
  // Without an employee, the request is from the first version of the home tab, which has four columns.
  main('notice/getNewById', ({ empNo }) => {
    const { gstz, jtgstz, hyjy, zxsw } = titles()
    return empNo ? { bean: titles() } : { beans: [gstz, jtgstz, hyjy, zxsw].map((title) => ({ title })) }
  })

  /** The columns that the employees have chosen. */
  const chosen = new Map<string, string[]>()
  main('app/column/getColumnList', ({ userId }) =>
    userId && userId === employee()
      ? { beans: (chosen.get(userId) ?? ['zxsw', 'aqhb', 'scxxpt']).map((columnId) => ({ columnId })) }
      : refuse('只能查看自己的订阅'),
  )
  // An empty columnId is stored as an empty list. The lookup falls back to the three default
  // columns just for a missing entry, so dropping every column lasts.
  main('app/column/insertAppHomeColumn', ({ userId, columnId = '' }, { method }) => {
    if (method !== 'POST' || !userId || userId !== employee()) return refuse('只能修改自己的订阅')
    chosen.set(userId, columnId ? columnId.split(',') : [])
    return {}
  })
}
