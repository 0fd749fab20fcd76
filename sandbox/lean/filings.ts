import dayjs from 'dayjs'
import { day } from '@/core/clock'
import { cutPage, like } from '../shared/rows'
import { type Company, perCompany, refuse } from '../company'
import { improvements, leanTypes, type Review, reviewers, stateOf } from '../shared/improvements'
import { draw, isMine, within, wrongMembers } from './rules'
import { numbered, placeOf } from './staff'

/** A filed topic. */
interface Filing {
  id: string
  projectName: string
  taskId: string
  note: string
  aim: string
  genEmp: string
  genDate: string
  /** Two employees have to approve it; a reviewer who does not agree deletes it. */
  reviews: Pick<Review, 'empNo' | 'state' | 'date'>[]
  /** Its report. */
  reportId?: string
}

const topics = [
  ['镗床冷却液循环利用', '冷却液每月整箱更换，浪费大', '更换周期延长一倍，年节约3万元'],
  ['焊接工装轻量化', '工装过重，两人才能搬动', '一人可以搬动，准备时间减半'],
  ['立柱镀层返修率降低', '镀层返修率4.2%', '返修率降到2%以内'],
  ['中部槽堆焊变形控制', '堆焊后校形耗时', '校形工时减少六成'],
  ['液压阀装配防错', '漏装密封圈每月两三起', '漏装为零'],
  ['叉车线路优化', '人车混行，存在隐患', '人车分流，配送时间缩短两成'],
  ['喷漆房温湿度控制', '雨季返工多', '雨季一次合格率到95%'],
]
function filings(company: Company) {
  const now = dayjs(company.now())
  const authors = ['10005', '10014', '10016', '10017', '10008', '10018']
  return Array.from({ length: 48 }, (_, at): Filing => {
    // The newest wait for their first reviewer, then come those for the second one; the others are approved.
    const agreed = at < 12 ? 0 : at < 24 ? 1 : 2
    const filed = now.subtract(at < 24 ? at % 9 : at, 'day')
    const [projectName, note, aim] = topics[at % topics.length] as [string, string, string]
    const genEmp = authors[at % authors.length]!
    const id = `BA${filed.format('YYYYMMDD')}${100 + at}`
    improvements(company).members.set(id, [
      { id: `${id}-0`, empNo: genEmp, weight: 0.6 },
      { id: `${id}-1`, empNo: genEmp === '10014' ? '10005' : '10014', weight: 0.4 },
    ])
    return {
      id,
      projectName: at < topics.length ? projectName : `${projectName}（${Math.floor(at / topics.length) + 1}期）`,
      taskId: `K${(at % 4) + 1}`,
      note,
      aim,
      genEmp,
      genDate: day(filed),
      reviews: newReviews().map((one, level) =>
        level < agreed ? { ...one, state: 'agreed', date: day(filed.add(level, 'day')) } : one,
      ),
    }
  })
}
const newReviews = (): Filing['reviews'] => reviewers.slice(0, 2).map(({ empNo }) => ({ empNo, state: 'waits' }))
export const filingsOf = perCompany(filings)

export const dueFiling = (empNo: string) => (one: Filing) =>
  one.reviews.find(({ state }) => state === 'waits')?.empNo === empNo

export function filing(company: Company) {
  const { main, actor, employee, now } = company
  const all = () => filingsOf(company)

  main('leanketi/getSequencesID', () => ({ object: { id: draw(company, 'BA') }, bean: { flow: 1 } }))

  main('leanketi/saveKeti', ({ id = '', projectName = '', taskId = '', note = '', aim = '', genEmp }) => {
    const before = all().find((one) => one.id === id)
    if (!actor() || genEmp !== employee() || !isMine(company, id)) return refuse('单据编号不正确，请重新打开页面')
    // The number names the filing: saved again, it is changed.
    if (before && before.reviews[0]!.state !== 'waits') return refuse('该备案已经审批，不能修改')
    if (!projectName.trim() || !note.trim() || !aim.trim() || !leanTypes.topic[taskId]) return refuse('请填写完整')
    const wrong = wrongMembers(company, id)
    if (wrong) return refuse(wrong)
    const filed = { id, projectName, taskId, note, aim, genEmp, genDate: day(now()), reviews: newReviews() }
    if (before) Object.assign(before, filed)
    else all().unshift(filed)
    return {}
  })

  main('leanketi/getByBAId', ({ id }) => {
    const found = all().find((one) => one.id === id)
    if (!found) return refuse('该备案不存在或已删除')
    const { projectName, taskId, note, aim } = found
    return { object: { id, projectName, taskId, note, aim } }
  })

  /** The topics that can be reported: approved, and without a submitted report. */
  main('leanketi/getProjectName', ({ projectName = '', deptNo }) => {
    const { records } = improvements(company)
    const isReported = ({ reportId }: Filing) => records.some((one) => one.id === reportId && stateOf(one) !== 'draft')
    return {
      beans: all()
        .filter((one) => stateOf(one) === 'agreed' && !isReported(one))
        .filter((one) =>
          projectName ? one.projectName.includes(projectName) : company.person(one.genEmp)?.deptNo === deptNo,
        )
        .map((one) => ({
          id: one.id,
          TASKID: one.taskId,
          TYPE: leanTypes.topic[one.taskId],
          PROJECTNAME: one.projectName.length > 10 ? `${one.projectName.slice(0, 9)}…` : one.projectName,
          PRONAMELONG: one.projectName,
          GENEMP: company.person(one.genEmp)?.name,
        })),
    }
  })

  main('rawData/getBAList', ({ type2, parm, parm1, ...fields }) => ({
    beans: cutPage(
      all().filter(({ taskId, genDate }) => like(type2, taskId) && within(genDate, parm, parm1)),
      fields,
    ).map((one) => {
      const place = placeOf(company.person(one.genEmp)!)
      return {
        id: one.id,
        TYPE: leanTypes.topic[one.taskId],
        PROJECT_NAME: one.projectName,
        genEmp: numbered(company, one.genEmp),
        workId: place.deptName,
        deptNo: place.workName,
        genDate: one.genDate,
        AUDIT_EMP1: numbered(company, one.reviews[0]!.empNo),
        AUDIT_EMP: numbered(company, one.reviews[1]!.empNo),
        auditDate: stateOf(one) === 'agreed' ? one.reviews[1]!.date : '',
        auditId: stateOf(one) === 'agreed' ? '已审批' : '审批中',
      }
    }),
  }))

  main('myBacklog/getBAList', ({ projectName = '', ...fields }) => ({
    beans: cutPage(
      all().filter((one) => dueFiling(employee())(one) && one.projectName.includes(projectName)),
      fields,
    ).map((one) => ({
      id: one.id,
      PROJECT_NAME: one.projectName,
      TYPE: leanTypes.topic[one.taskId],
      EMPNO: numbered(company, one.genEmp),
      genDate: one.genDate,
    })),
  }))
  main('myBacklog/saveBA', ({ id, empNo }) => {
    const found = all().find((one) => one.id === id)
    if (empNo !== employee() || !found || !dueFiling(employee())(found)) return refuse('该备案不需要您审批')
    Object.assign(
      found.reviews.find(({ state }) => state === 'waits')!,
      { state: 'agreed', date: day(now()) },
    )
    return {}
  })
  main('myBacklog/deleteBA', ({ id, auditNote }) => {
    const at = all().findIndex((one) => one.id === id)
    if (at < 0 || !dueFiling(employee())(all()[at]!)) return refuse('该备案不需要您审批')
    if (!auditNote?.trim()) return refuse('删除意见不能为空')
    all().splice(at, 1)
    return {}
  })
}
