import type { Danger as Shown, LogEntry } from '@/areas/safety/danger'
import { day, dayTime } from '@/core/clock'
import { type Company, perCompany, type Row } from '../company'
import { photos } from '../shared/photos'
import { nameOf, officerOf, placeOf, timeIn } from './common'
import { classId, levels, outsideUnits } from './dictionaries'

/** A danger as the server stores it, with ids; the app also gets their names. */
export interface Danger extends Shown {
  status: number
  hiddenDangerType: number
  hiddenDangerName: string
  hiddenDangerLevelId: string
  riskDangerTypeId: string
  punishStandardId: string
  deptId: string
  findTime: string
  /** Who decides on the appeal. */
  complainAcceptorId?: string
  /** 1: `breakUserId` is an employee's number; 2: the name of somebody of the outside unit `breakDeptId`. */
  deptType?: number
  breakUserId?: string
  breakDeptId?: string
  /** A day; empty if the danger was removed at once. */
  rectifyTime: string
  ehsHiiddenDangerLog: LogEntry[]
}

const findings: [type: number, name: string, content: string, photo: string][] = [
  [1, '液压站漏油', '泵站接头渗油，地面积油约半平方米', photos.oil],
  [1, '配电柜门未关', '柜门敞开，带电端子外露', photos.cabinet],
  [2, '未戴防护眼镜', '打磨工件时未佩戴防护眼镜', photos.passage],
  [1, '通道被占用', '毛坯件堆放在安全通道上', photos.passage],
  [2, '吊物下站人', '吊运立柱时有人在吊物下方停留', photos.passage],
]
const places = ['10400101', '10400201', '104001', '10450101', '1040', '10300101', '10900101']
/** The steps before each status: who did what. */
const confirmed = [['10006', '确认隐患']]
const rejected = [['10006', '驳回']]
const historyOf: Record<number, string[][]> = {
  6: [],
  1: confirmed,
  2: [...confirmed, ['10007', '整改完成']],
  3: [...confirmed, ['10007', '整改完成'], ['10006', '验收合格']],
  7: rejected,
  8: [...rejected, ['10005', '上诉']],
  5: [...rejected, ['10005', '上诉'], ['10015', '误报取消']],
}
/** The four common states have more than a page each, the others a few dangers. */
const recent = [...Array.from({ length: 48 }, (_, at) => [6, 1, 2, 3][at % 4]!), 7, 7, 8, 5]
/** The `isApply` of old dangers whose rectifier has applied for a later deadline. */
const overdue = [2, ...Array<number>(11).fill(0)]
const statuses = [...recent, ...overdue.map(() => 1)]

/** All dangers of a company, the newest first. */
export const dangersOf = perCompany((company): Danger[] =>
  statuses.map((status, at) => {
    const [type, name, content, photo] = findings[at % findings.length]!
    const age = Math.floor(at / 3)
    const findTime = timeIn(company, -age, '00:10:00')
    const extended = status === 1 && at % 20 === 9
    return {
      id: `YH${1000 + statuses.length - at}`,
      status,
      hiddenDangerType: type,
      hiddenDangerName: name,
      hiddenDangerContent: content,
      hiddenDangerLevelId: type === 1 ? 'L1' : 'L3',
      riskDangerTypeId: classId(type === 1 ? '设备设施' : '作业活动'),
      punishStandardId: 'P1',
      deptId: places[at % places.length]!,
      findUser: '10005',
      findTime,
      acceptorId: '10006',
      ...(status <= 3 && { principalId: '10007' }),
      ...(type === 2 && { deptType: 1, breakUserId: '10014', breakDeptId: '1040' }),
      rectifyTime: day(timeIn(company, 6 - age)),
      realityRectifyTime: extended ? day(timeIn(company, 10)) : null,
      isApply: extended ? 1 : (overdue[at - recent.length] ?? null),
      ...([7, 8, 5].includes(status) && { reject: '现场核实，未见所述情况' }),
      ...([8, 5].includes(status) && { complainAcceptorId: '10015' }),
      ...([2, 3].includes(status) && { rectificationMeasures: '已处理并清理现场', aImg: photos.clean }),
      beforeImgStr: photo,
      ehsHiiddenDangerLog: [['10005', '隐患录入'], ...historyOf[status]!].map(([who, data1]) => ({
        userName: nameOf(who),
        data1: data1!,
        approvalDate: findTime,
      })),
    }
  }),
)

/** A danger as the app gets it, with the names for its ids. */
export const shownDanger = (danger: Danger): Shown => ({
  ...danger,
  ...placeOf(danger.deptId),
  hiddenDangerLevelName: levels.find((one) => one.hiddenDangerLevelId === danger.hiddenDangerLevelId)
    ?.hiddenDangerLevelName,
  findUserName: nameOf(danger.findUser),
  acceptorName: nameOf(danger.acceptorId),
  principalName: nameOf(danger.principalId),
  userName: nameOf(danger.principalId),
})
/** Lists are sent without photos. */
export const dangerRow = (danger: Danger): Shown => ({ ...shownDanger(danger), beforeImgStr: '', aImg: '' })

/** The error in the fields of a report, if any; photos are not checked here. */
export function faultOf(fields: Row) {
  const { hiddenDangerName, hiddenDangerContent, deptId, acceptorId, deptType, breakUserId, breakDeptId } = fields
  if (!hiddenDangerName || !hiddenDangerContent) return '请填写隐患名称和描述'
  if (!acceptorId || acceptorId !== officerOf(deptId)) return '请选择该部门的安全员'
  if (!levels.some((one) => one.hiddenDangerLevelId === fields.hiddenDangerLevelId)) return '请选择隐患等级'
  if (!deptType && Number(fields.hiddenDangerType) !== 2) return
  const known =
    Number(deptType) === 1 ? nameOf(breakUserId) : breakUserId && outsideUnits.some(({ id }) => id === breakDeptId)
  if (!known) return '违章人员不正确'
}

/** Stores a report of the acting employee, for the safety officer to confirm. Call `faultOf` first. */
export function fileDanger(company: Company, fields: Row) {
  const dangers = dangersOf(company)
  const findTime = dayTime(company.now())
  const { hiddenDangerName, hiddenDangerContent, hiddenDangerLevelId, deptId, acceptorId } = fields
  const { deptType, breakUserId, breakDeptId } = fields
  const danger: Danger = {
    id: `YH${1001 + dangers.length}`,
    status: 6,
    hiddenDangerType: Number(fields.hiddenDangerType),
    hiddenDangerName,
    hiddenDangerContent,
    hiddenDangerLevelId,
    riskDangerTypeId: fields.riskDangerTypeId ?? '',
    punishStandardId: fields.punishStandardId ?? '',
    deptId,
    findUser: company.employee(),
    findTime,
    acceptorId,
    ...(deptType && { deptType: Number(deptType), breakUserId, breakDeptId }),
    rectifyTime: fields.rectifyTime ?? '',
    realityRectifyTime: null,
    isApply: null,
    beforeImgStr: fields.beforeImgStr ?? '',
    ehsHiiddenDangerLog: [{ userName: nameOf(company.employee()), data1: '隐患录入', approvalDate: findTime }],
  }
  dangers.unshift(danger)
  return danger
}
