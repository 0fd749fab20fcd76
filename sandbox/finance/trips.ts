import dayjs from 'dayjs'
import { chance } from '../shared/random'
import { quotedList } from '../shared/rows'
import { type Company, perCompany, refuse } from '../company'
import { departments } from '../shared/departments'

interface Trip {
  no: string
  people: { employeeNo: string; name: string }[]
  tripAddr?: string
}

const types = [
  { code: '01', desc: '市场开拓' },
  { code: '02', desc: '售后服务' },
  { code: '03', desc: '参加投标' },
  { code: '04', desc: '培训学习' },
]
const places = ['太原', '榆林', '鄂尔多斯', '大同', '长治', '银川', '淮南']

/** The business trips, the newest first. A loan can refer to one of them. */
export const trips = perCompany(({ people, now }): Trip[] =>
  Array.from({ length: 14 }, (_, at) => {
    const { employeeNo, name } = people[Math.floor(chance('trip', at) * 13)]!
    const day = dayjs(now()).subtract(at * 6 + 2, 'day')
    return {
      no: `CC${day.format('YYYYMMDD')}01`,
      people: [{ employeeNo, name }],
      tripAddr: places[at % places.length],
    }
  }),
)

export function tripDesk(company: Company) {
  const { main, menu, employee, person, now } = company
  main('chuchai/getTripList', () => ({ beans: types }))
  main('chuchai/getDeptList', () => ({ beans: departments.map(({ id, name }) => ({ code: id, desc: name })) }))

  main('chuchai/insertChuChai', (trip) => {
    if (!employee() || trip.operator !== employee()) return refuse('只能由本人提交出差申请')
    const people = (quotedList(trip.empNo) ?? []).flatMap((no) => person(no) ?? [])
    const names = quotedList(trip.empName) ?? []
    if (!people.length || people.map(({ name }) => name).join() !== names.join()) return refuse('出差人员信息有误')
    if (!types.some(({ code }) => code === trip.tripType)) return refuse('请选择出差类型')
    if (!departments.some(({ id }) => id === trip.deptNo)) return refuse('请选择派出单位')
    const all = trips(company)
    const day = `CC${dayjs(now()).format('YYYYMMDD')}`
    const no = day + String(all.filter((one) => one.no.startsWith(day)).length + 1).padStart(2, '0')
    all.unshift({ no, people, tripAddr: trip.tripAddr })
    return {}
  })

  menu('service', { id: 'count/chuchai', text: '出差申请', group: '个人事务', url: 'count/chuchai' })
}
