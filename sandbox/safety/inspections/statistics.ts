import type { Figures } from '@/areas/safety/inspections/statistics/figures'
import { day } from '@/core/clock'
import { bare, type Company, type Row } from '../../company'
import { departments, liesIn, unit } from '../../shared/departments'
import { pageOf } from '../common'
import { type Danger, dangerRow, dangersOf } from '../dangers'
import { type Risk, risksOf } from '../risks'
import { inspections, tabOf, type Task } from './records'

const share = (part: number, whole: number) => (whole ? part / whole : 0)
const within = (time: string, start?: string, end?: string) =>
  (!start || day(time) >= start) && (!end || day(time) <= end)
const count = <T>(records: T[], test: (record: T) => unknown) => records.filter(test).length

/**
 * A row for each department that has records. With `above`, for each unit beneath that one, and for itself with the
 * records that lie in none of them.
 */
function byUnit<T extends { deptId: string }>(
  records: T[],
  figures: (own: T[], id: string) => Partial<Figures>,
  above?: string,
): Figures[] {
  const top = unit(above)
  return (top ? [...top.children, top] : above ? [] : departments).flatMap(({ id, name, level }) => {
    const own = records.filter(({ deptId }) => (id === above ? deptId === id : liesIn(deptId, id)))
    return own.length ? [{ deptId: Number(id), deptName: name, deptLevel: level, ...figures(own, id) }] : []
  })
}

// The figures are calculated from the records for each request.
export function statistics(company: Company) {
  const { safety, employee, now } = company
  const risks = () => risksOf(company).filter(({ approvalStatus }) => approvalStatus === 1)
  const tasks = () => inspections(company).tasks.filter((task) => tabOf(company, task))
  /** A task counts on the day it was finished, until then on the day it is due. */
  const timeOf = (task: Task) => task.checkDate ?? task.deadline
  const finished = (own: Task[]) =>
    share(
      count(own, (task) => task.checkDate),
      own.length,
    )
  const covered = (own: Risk[]) => count(own, (risk) => tasks().some((task) => task.risk === risk))

  const taskTable = ({ startTime, endTime }: Row, above?: string) =>
    byUnit(
      tasks().filter((task) => within(timeOf(task), startTime, endTime)),
      (own) => ({
        countTaskCount: own.length,
        countTaskNum: count(own, (task) => tabOf(company, task) === 3),
        countTaskCover: finished(own),
      }),
      above,
    )
  safety('app/ehs/ehsInspectionLog/TaskTable/:user', (fields) => bare(taskTable(fields)))
  safety('app/ehs/ehsInspectionLog/TaskDownTable/:dept', (fields, { path }) => bare(taskTable(fields, path.dept)))

  const coverage = (above?: string) =>
    byUnit(
      risks(),
      (own, id) => ({
        riskSubDeptId: Number(id),
        riskCount: own.length,
        coverCount: covered(own),
        riskCover: share(covered(own), own.length),
      }),
      above,
    )
  const table = (action: string, rows: (fields: Row, path: Row) => unknown[]) =>
    safety(`app/ehs/ehsRisk/${action}`, (fields, { path }) => bare(rows(fields, path)))
  table('TaskTable/:user', () => coverage())
  table('TaskDownTable/:dept', (_, { dept }) => coverage(dept))
  table('TableDeptList/:user', () => byUnit(risks(), () => ({})))
  table('riskTableList/:user', () =>
    byUnit(risks(), (own) => {
      const [heightRisk, higher, generalRisk, lowRisk] = [1, 2, 3, 4].map((grade) =>
        count(own, ({ riskGrade }) => riskGrade === grade),
      )
      return { riskCount: own.length, heightRisk, higher, generalRisk, lowRisk }
    }),
  )

  const inUnit = <T extends { deptId: string }>(records: T[], id?: string) =>
    records.filter(({ deptId }) => !id || liesIn(deptId, id))
  table('RiskTableList/:user', ({ rectifyTime, deptId }) =>
    byUnit(inUnit(risks(), deptId), (own, id) => {
      const ofMonth = inUnit(tasks(), id).filter((task) => timeOf(task).startsWith(rectifyTime))
      return {
        countRiskNum: own.length,
        countRiskNumCover: share(covered(own), own.length),
        monthCount: ofMonth.length,
        countTaskCover: finished(ofMonth),
      }
    }),
  )

  const dangers = (start?: string, end?: string, type?: string) =>
    dangersOf(company).filter(
      ({ findTime, hiddenDangerType }) => within(findTime, start, end) && (!type || hiddenDangerType === Number(type)),
    )
  const confirmed = (own: Danger[]) => count(own, ({ status }) => status <= 3)
  const removed = (own: Danger[]) =>
    share(
      count(own, ({ status }) => status === 2 || status === 3),
      confirmed(own),
    )
  const delayed = (own: Danger[]) =>
    count(
      own,
      ({ status, isApply, rectifyTime }) => isApply === 1 || (status === 1 && rectifyTime && rectifyTime < day(now())),
    )

  table('hiddenTableList/:user', ({ rectifyTime, deptId }) =>
    byUnit(
      inUnit(dangers(), deptId).filter(({ findTime }) => findTime.startsWith(rectifyTime)),
      (own) => ({ monthCount: own.length, hiddenTroubleCorrectionRate: removed(own), hiddenOverdueNum: delayed(own) }),
    ),
  )
  table('hiddenList/:user', ({ startTime, endTime, hiddenDangerType }) => {
    const all = dangers(startTime, endTime, hiddenDangerType)
    return byUnit(all, (own) => ({
      findHidden: own.length,
      zgHidden: confirmed(own),
      hiddenOverdueNum: delayed(own),
      hiddenDangersRectification: removed(own),
      countTaskDoneNum: removed(all),
    }))
  })
  safety('app/ehsHiddenTroubleAccount/findHiddenList', ({ startTime, endTime }) => {
    const found = dangers(startTime, endTime).filter(({ findUser }) => findUser === employee())
    return bare(
      byUnit(found, (own) => {
        const disease = count(own, ({ hiddenDangerType }) => hiddenDangerType === 2)
        return { goods: own.length - disease, disease, total: own.length }
      }),
    )
  })
  safety('app/ehsHiddenTroubleAccount/troubleListByDeptId', (fields) => {
    const { startTimeStr, endTimeStr, hiddenDangerType, hiddenDangerName = '', status } = fields
    const found = inUnit(
      dangers(startTimeStr, endTimeStr, hiddenDangerType),
      fields.deptId || fields.factoryId || fields.companyId,
    ).filter(
      (danger) => danger.hiddenDangerName.includes(hiddenDangerName) && (!status || danger.status === Number(status)),
    )
    return pageOf(found.map(dangerRow), fields)
  })
}
