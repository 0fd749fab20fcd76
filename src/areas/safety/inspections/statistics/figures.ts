import { type Fields, type Options, path, safety } from '@/core/backends'
import { session } from '@/core/session'
import { toast } from '@/phone/dialogs'
import { useChoices } from '@/ui/fields/choices'
import { useRecord } from '@/ui/records/record'
import { riskRegister } from '../../actions'

/** The figures of a department; each table shows some of them. Rates go from 0 to 1. */
export interface Figures {
  deptId: number | string
  deptName: string
  /** 1 a company, 2 a department, 3 a work area, 4 a team. */
  deptLevel?: number | string

  /** Tasks: all, overdue ones, the rate of finished ones. */
  countTaskCount?: number
  countTaskNum?: number
  countTaskCover?: number

  /** Risk points: all, those with a task, their rate; the unit once more, for the table beneath it. */
  riskCount?: number
  coverCount?: number
  riskCover?: number
  riskSubDeptId?: number | string
  /** By grade, from high to low. */
  heightRisk?: number
  higher?: number
  generalRisk?: number
  lowRisk?: number

  /** Dangers: found, to be removed, delayed, the rate of removed ones, the same rate of the whole table. */
  findHidden?: number
  zgHidden?: number
  hiddenOverdueNum?: number
  hiddenDangersRectification?: number
  countTaskDoneNum?: number

  /** Dangers found by the user: in things, in people, all. */
  goods?: number
  disease?: number
  total?: number

  /** In one month: risk points and their rate with a task; tasks or dangers; the rate of removed dangers. */
  countRiskNum?: number
  countRiskNumCover?: number
  monthCount?: number
  hiddenTroubleCorrectionRate?: number
}

/** The parameters of the list of a department's dangers. */
export interface DangerParams {
  factoryId: string
  startTime: string
  endTime: string
  hiddenDangerType: string
}

/** The rows of a statistic; during a `reload` the old ones stay visible. */
export const useFigures = (action: string, fields: () => Fields | undefined, body?: Options['body']) =>
  useRecord<Figures, Figures[]>(
    () => safety.read<Figures>(action, fields(), { method: 'POST', body, waiting: true }),
    ({ beans = [] }) => {
      if (!beans.length) toast('暂无数据')
      return beans
    },
    { fixed: true },
  )

/** The departments in the filter of the monthly tables. */
export const useTableDepartments = () =>
  useChoices(
    () => safety.read(riskRegister + path`/TableDeptList/${session.userId}`, {}, { method: 'POST', waiting: false }),
    'deptId',
    'deptName',
  )
