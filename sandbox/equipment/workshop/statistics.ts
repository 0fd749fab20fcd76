import dayjs from 'dayjs'
import type { AreaFigures } from '@/areas/equipment/workshop/statistics/charts'
import type { OpenPlan } from '@/areas/equipment/workshop/statistics/open-work'
import type { Rank } from '@/areas/equipment/workshop/statistics/PatrolRanking.vue'
import { day, month } from '@/core/clock'
import { chance } from '../../shared/random'
import { cutPage } from '../../shared/rows'
import type { Company } from '../../company'
import { unit } from '../../shared/departments'
import { about, isMeant, machineOf, machines, sees } from '../machines'
import { findingRow } from '../maintenance/findings'
import { equipment, type Plan, progressOf } from '../records'
import { repairRow } from './repairs'

type Fields = Record<string, string>
const count = <T>(rows: T[], test: (one: T) => unknown) => rows.filter(test).length
const rate = (part: number, whole: number) => (whole ? Math.round((100 * part) / whole) : 0)
const distinct = (name: 'factoryId' | 'workId') => [...new Set(machines.map((one) => one[name]))].filter(Boolean)

/** Team leaders who patrol without the app; only the number of their rounds is on record. */
const patrollers = '韩志刚 冯玉兰 曹永福 邓海涛 许春生 傅国强 沈丽萍 曾庆华 吕建平 苏文斌 卢晓东 魏长青'.split(' ')

export function statistics(company: Company) {
  const { main, actor, now } = company
  const records = () => equipment(company)

  /** The records of the machines that match the filter and that the user may see. */
  const within = <T extends { machineId: string }>(rows: T[], fields: Fields) =>
    rows.filter(({ machineId }) => sees(actor(), machineId) && isMeant(machineId, fields))
  /** A row of figures for every work area that has records. */
  const byArea = <T extends { machineId: string }>(rows: T[], figures: (own: T[]) => Partial<AreaFigures>) =>
    distinct('workId').flatMap((workId): AreaFigures[] => {
      const own = rows.filter((row) => machineOf(row.machineId)!.workId === workId)
      return own.length ? [{ workDesc: unit(workId)!.name, ...figures(own) }] : []
    })
  const duePlans = (fields: Fields) =>
    within(records().plans, fields).filter(
      (one) => one.type === Number(fields.type) && month(one.planDate) <= month(now()),
    )

  main('product/workmanage/getAllNoTree', ({ workLevel, parentId }) => {
    const ids = workLevel === '1' ? distinct('factoryId') : distinct('workId')
    const found = ids.map((id) => unit(id)!).filter((one) => workLevel === '1' || one.parent?.id === parentId)
    return { beans: found.map(({ id, name }) => ({ id, workDesc: name })) }
  })

  main('product/checkrecord/checkStatistics', (fields) => {
    const open = new Set(records().exceptions.flatMap((one) => (one.itemStatus ? [] : [one.id])))
    return {
      beans: byArea(within(records().checks, fields), (checks) => ({
        checkCount: checks.length,
        noProcess: count(checks, ({ answers }) => Object.values(answers).some((one) => open.has(one.exceptionId!))),
        noCompleteCount: count(checks, (one) => one.checkStatus !== 3),
      })),
    }
  })

  main('product/plan/maintStatistics', (fields) => {
    const plans = duePlans(fields)
    const done = (some: Plan[]) => count(some, (one) => progressOf(one) === 5)
    const totals = { totalCount: plans.length, completeCount: done(plans), noCompleteCount: plans.length - done(plans) }
    return {
      object: plans.length ? totals : null,
      beans: byArea(plans, (own) => {
        const results = own.flatMap(({ items }) => items.flatMap(({ result }) => result ?? []))
        const failed = count(results, (one) => one.failed)
        return { WCL: rate(done(own), own.length), ZGL: rate(failed, results.length) }
      }),
    }
  })

  main('produce/repair/repairStatistics', (fields) => ({
    beans: byArea(within(records().repairs, fields), (orders) => ({
      completeCount: count(orders, (one) => one.repairStatus === '3'),
      noCompleteCount: count(orders, (one) => one.repairStatus !== '3'),
      normal: count(orders, (one) => one.analysisType === '1'),
      sweep: count(orders, (one) => one.analysisType === '2'),
      opAccident: count(orders, (one) => one.analysisType === '3'),
    })),
  }))

  main('produce/repair/getNoComplete', (fields) => {
    const open = within(records().repairs, fields).filter((one) => one.repairStatus !== '3')
    return { beans: cutPage(open, fields).map(repairRow) }
  })
  // All open findings, whatever `status` is sent; a report of type 良好 is no finding.
  main('product/inspection/getNoComplete', (fields) => {
    const open = within(records().findings, fields).filter((one) => one.status < 5 && one.feedbackType !== 4)
    return { beans: cutPage(open, fields).map(findingRow) }
  })
  main('product/plan/getNoCompletePrecise', (fields) => {
    const open = duePlans(fields).filter((one) => progressOf(one) < 5)
    return {
      beans: cutPage(open, fields).map((one): OpenPlan => ({
        ...about(one.machineId),
        id: one.id,
        progress: progressOf(one),
      })),
    }
  })

  main('product/inspection/inspectionTop', (fields) => {
    const { createEmployeeNo, createDate } = fields
    const rounds = patrollers.flatMap((createEmployeeName, at) =>
      Array.from({ length: 1 + Math.floor(chance(createEmployeeName) * 14) }, (_, round) => ({
        machineId: machines[(at + round * 7) % machines.length]!.machineId,
        createEmployeeNo: String(10401 + at),
        createEmployeeName,
        createDate: day(dayjs(now()).subtract(round * 5, 'day')),
      })),
    )
    const ranking = new Map<string, Rank>()
    for (const one of within([...records().findings, ...rounds], fields)) {
      const { createEmployeeNo: cEmp, createEmployeeName: name } = one
      if (createEmployeeNo && cEmp !== createEmployeeNo) continue
      if (createDate && month(one.createDate) !== month(createDate)) continue
      ranking.set(cEmp, { cEmp, name, countIns: (ranking.get(cEmp)?.countIns ?? 0) + 1 })
    }
    const rows = [...ranking.values()].sort((a, b) => b.countIns - a.countIns)
    return { beans: cutPage(rows, fields) }
  })
}
