import type { Work, WorkItem, WorkType } from '@/areas/safety/hazards/records/work'
import { dayTime } from '@/core/clock'
import { bare, type Company, perCompany } from '../../company'
import { denied, deny, done, photosFit, timeIn } from '../common'

const base = 'app/highRiskRecord'
const types: (WorkType & { checks: string[] })[] = [
  {
    dictValue: '1',
    dictLabel: '高处作业',
    checks: ['安全带高挂低用，挂点牢固', '脚手架、踏板无松动', '下方已设警戒区'],
  },
  { dictValue: '2', dictLabel: '用电作业', checks: ['已断电、验电并挂牌', '绝缘工具在检验期内', '电缆无破损'] },
  { dictValue: '3', dictLabel: '吊装作业', checks: ['吊索具完好', '有专人指挥', '吊物下方无人'] },
]
const typeOf = (typeid: unknown) => types.find(({ dictValue }) => dictValue === typeid)
const places = ['机加工车间东跨', '结构件车间屋面', '原料库区行车', '动力站配电室']

const recordsOf = perCompany((company) =>
  Array.from({ length: 12 }, (_, at): Work => ({
    id: `${712 - at}`,
    typeid: `${(at % 3) + 1}`,
    employeeno: '10005',
    createDate: timeIn(company, -at - 1),
    status: (at % 4) + 1,
    address: places[at % 4]!,
  })),
)

export function records(company: Company) {
  const { app, safety, section, employee, now } = company
  const find = (id: unknown) => recordsOf(company).find((record) => record.id === id)

  safety(`${base}/selectType`, () =>
    bare(types.map(({ dictValue, dictLabel }): WorkType => ({ dictValue, dictLabel }))),
  )
  safety(`${base}/queryRecords/:user/:type`, (_, { path }) =>
    bare(recordsOf(company).filter(({ employeeno, typeid }) => employeeno === employee() && typeid === path.type)),
  )
  safety(`${base}/queryContentByRecordId/:id`, (_, { path }) =>
    bare(
      typeOf(find(path.id)?.typeid)?.checks.map((content, at): WorkItem => ({ id: `${path.id}-${at + 1}`, content })) ??
        null,
    ),
  )
  safety(`${base}/apply`, ({ typeid = '', address = '' }) => {
    if (!typeOf(typeid)) return deny('请选择作业类型')
    if (!address.trim()) return deny('请填写作业位置')
    const all = recordsOf(company)
    const id = `${701 + all.length}`
    all.unshift({ id, typeid, employeeno: employee(), createDate: dayTime(now()), status: 1, address })
    return done()
  })
  safety(`${base}/spotCheckMsg`, ({ recordid, imgStringList }) => {
    const record = find(recordid)
    if (record?.status !== 2) return deny('该作业不在待检查状态')
    if (record.employeeno !== employee()) return denied()
    if (imgStringList && !photosFit(imgStringList)) return deny('照片格式不正确')
    record.status = 3
    return bare(1)
  })

  // No page of the app decides on these records.
  section('高危作业记录审核', () =>
    recordsOf(company)
      .filter(({ status }) => status === 1)
      .map(
        ({ id, typeid, employeeno, createDate }) =>
          `<form method="post" action="/sandbox/high-risk/${id}">${typeOf(typeid)!.dictLabel} ${employeeno} ${createDate}
            <button name="status" value="2">通过</button> <button name="status" value="4">驳回</button></form>`,
      )
      .join(''),
  )
  app.post('/sandbox/high-risk/:id', async (c) => {
    const record = find(c.req.param('id'))
    const { status } = await c.req.parseBody()
    if (record?.status === 1) record.status = status === '2' ? 2 : 4
    return c.redirect('/sandbox', 303)
  })
}
