import type { Counts, Extension } from '@/areas/safety/hazards/dangers/record'
import { dayTime } from '@/core/clock'
import { bare, type Company, perCompany, type Row } from '../../company'
import { liesIn, lineOf, unit, units } from '../../shared/departments'
import { denied, deny, done, nameOf, pageOf, photosFit, timeIn } from '../common'
import { type Danger, dangerRow, dangersOf, faultOf, fileDanger, shownDanger } from '../dangers'
import { methods } from '../dictionaries'
import { peopleOf, personRows } from './people'

const base = 'app/ehsHiddenTroubleAccount'
const appealOfficer = '10015'
const factoryManager = '10007'

/** Who has to act on a danger. */
const waitsFor = ({ status, acceptorId, principalId, complainAcceptorId, findUser }: Danger) =>
  ({ 6: acceptorId, 1: principalId, 2: acceptorId, 7: findUser, 8: complainAcceptorId })[status]
/** The decisions that lead from one status to the next, as they are called in the log. */
const moves: Record<number, Record<string, string>> = {
  6: { 1: '确认隐患', 7: '驳回' },
  1: { 2: '整改完成' },
  2: { 3: '验收合格', 1: '验收不合格' },
  7: { 8: '上诉' },
  8: { 1: '确认隐患', 5: '误报取消' },
}

/** The application for a later deadline of each danger whose `isApply` is 0, by the danger's id. */
const extensionsOf = perCompany((company) => {
  const reasons = ['备件尚未到货', '需停机检修，等待排产', '外协单位下周进场']
  const waiting = dangersOf(company).filter(({ isApply }) => isApply === 0)
  return new Map(
    waiting.map(({ id }, at) => [
      id,
      { id: `YQ${id}`, pursueReason: reasons[at % 3]!, applyTime: timeIn(company, 3 + at).slice(0, 10) },
    ]),
  )
})

export function dangers(company: Company) {
  const { safety, employee, now, badge } = company
  const find = (id: unknown) => dangersOf(company).find((danger) => danger.id === id)
  const log = (danger: Danger, data1: string) =>
    danger.ehsHiiddenDangerLog.push({ userName: nameOf(employee()), data1, approvalDate: dayTime(now()) })
  /** Runs `work` only if the danger waits for the user and its status `fits`. */
  function act(id: unknown, fits: (danger: Danger) => unknown, work: (danger: Danger) => Response) {
    const danger = find(id)
    if (!danger) return deny('隐患不存在')
    if (!fits(danger)) return deny('隐患状态已变化，不能进行此操作')
    return waitsFor(danger) === employee() ? work(danger) : denied()
  }

  /** The factory manager belongs to every unit, so that somebody can be chosen for each danger. */
  const rectifiers = (deptId: unknown) => [...new Set([factoryManager, ...peopleOf(deptId)])]
  const department = ({ deptId }: Danger) => lineOf(unit(deptId)).slice(0, 2).at(-1)!
  const mayRectify = (danger: Danger, who = '') => rectifiers(lineOf(department(danger))[0]!.id).includes(who)

  /** Appeals are listed with the dangers to be confirmed. */
  const onTab = (who: string, tab: number) =>
    dangersOf(company).filter((one) => (one.status === 8 ? 6 : one.status) === tab && waitsFor(one) === who)
  const ofType = (all: Danger[], { hiddenDangerType: type }: Row) =>
    all.filter(({ hiddenDangerType }) => !type || hiddenDangerType === Number(type))
  const foundBy = ({ status, deptId, startTime, endTime }: Row) =>
    dangersOf(company).filter(
      (one) =>
        one.findUser === employee() &&
        [4, one.status].includes(Number(status)) &&
        (!deptId || liesIn(one.deptId, deptId)) &&
        one.findTime >= (startTime ?? '') &&
        (!endTime || one.findTime.slice(0, 10) <= endTime),
    )

  badge('WFZYH', (who) => [1, 2, 6].flatMap((tab) => onTab(who, tab)).length)
  safety(`${base}/tabList`, (fields) => {
    const count = (tab: number) => ofType(onTab(employee(), tab), fields).length
    return bare({
      principalIdTab: count(1),
      acceptorIdTab: count(2),
      AcceptorIdTab: count(6),
    } satisfies Counts)
  })
  safety(`${base}/troubleList`, (fields) => {
    const all = ofType(fields.findUser ? foundBy(fields) : onTab(employee(), Number(fields.status)), fields)
    const rows = all.map((one) => ({ ...dangerRow(one), code: Number(one.findUser === one.acceptorId) }))
    return pageOf(rows, fields)
  })
  safety(`${base}/getDangerById`, ({ id }) => bare(find(id) ? shownDanger(find(id)!) : null))

  safety(`${base}/selectCurrentDeptByUser/:id`, (_, { path }) => {
    const danger = find(path.id)
    if (!danger) return bare([])
    const own = department(danger)
    return bare(
      units
        .filter(({ id }) => liesIn(own.id, id) || (own.level === 2 && liesIn(id, own.id)))
        .map(({ id, name, level, parent }) => ({
          deptId: Number(id),
          deptName: name,
          deptLevel: level,
          parentId: Number(parent?.id ?? -12),
          delFlag: Number(liesIn(danger.deptId, id)),
        })),
    )
  })
  safety(`${base}/queryManagerUser/:id/:dept`, (_, { path }) => bare(personRows(rectifiers(path.dept))))
  safety(`${base}/querySafeUserByHiddenId/:id`, () => bare(personRows([appealOfficer])))

  safety(`${base}/addSave`, (fields) => {
    const method = methods.find((one) => one.punishStandardId === fields.punishStandardId)?.punishStandardName
    const waived = !fields.beforeImgStr && (method === '培训教育' || method === '罚款')
    const fault = faultOf(fields) || (!waived && !photosFit(fields.beforeImgStr) && '请上传1至5张现场照片')
    if (fault) return deny(fault)
    fileDanger(company, fields)
    return done()
  })

  safety(`${base}/edit`, ({ id, status = '', principalId, reject, rectificationMeasures, aImg }) =>
    act(
      id,
      (danger) => moves[danger.status]?.[status],
      (danger) => {
        const next = Number(status)
        if (next === 1 && !mayRectify(danger, principalId)) return deny('请选择整改人')
        if (next === 7 && !reject) return deny('请填写驳回原因')
        if (next === 2 && !(rectificationMeasures && photosFit(aImg))) return deny('请填写整改措施并上传照片')
        const brought: Record<number, Partial<Danger>> = {
          1: { principalId },
          7: { reject },
          8: { complainAcceptorId: appealOfficer },
          // An open application for more time ends with the work.
          2: { rectificationMeasures, aImg, isApply: danger.isApply === 1 ? 1 : null },
        }
        log(danger, moves[danger.status]![status]!)
        Object.assign(danger, brought[next], { status: next })
        return done()
      },
    ),
  )

  const at = (status: number) => (danger: Danger) => danger.status === status
  safety(`${base}/apply`, ({ id, hiddenDangerContent, complainAcceptorId }) =>
    act(id, at(7), (danger) => {
      if (!hiddenDangerContent || complainAcceptorId !== appealOfficer) return deny('请填写上诉内容并选择上诉人')
      danger.hiddenDangerContent += `\n上诉：${hiddenDangerContent}`
      Object.assign(danger, { status: 8, complainAcceptorId })
      log(danger, '上诉')
      return bare(1)
    }),
  )

  safety(`${base}/updateHiddenDangerById`, ({ id, principalId = '', deptId }) =>
    act(id, at(1), (danger) => {
      if (principalId === danger.principalId) return deny('不能转移给自己')
      if (!liesIn(danger.deptId, deptId) || !mayRectify(danger, principalId)) return deny('该部门没有这名员工')
      Object.assign(danger, { principalId, deptId })
      log(danger, `转移给${nameOf(principalId)}`)
      return done()
    }),
  )

  const extension = 'app/ehsApplicationExtension'
  const applications = () =>
    dangersOf(company)
      .filter(({ isApply }) => isApply === 0)
      .map((danger) => ({ danger, ...extensionsOf(company).get(danger.id)! }))

  safety(`${extension}/add`, ({ hiddenDangerId, applyTime, pursueReason }) =>
    act(hiddenDangerId, at(1), (danger) => {
      if (danger.isApply === 0 || danger.isApply === 1) return deny('该隐患已申请过延期')
      if (!pursueReason?.trim()) return deny('请填写申请原因')
      if (!applyTime || applyTime < danger.rectifyTime) return deny('请选择延期时间')
      const id = `YQ${danger.id}-${danger.ehsHiiddenDangerLog.length}`
      extensionsOf(company).set(danger.id, { id, applyTime, pursueReason })
      danger.isApply = 0
      log(danger, '申请延期')
      return done()
    }),
  )
  safety(`${extension}/list`, (fields) => {
    const own = applications().filter(({ danger }) => danger.acceptorId === employee())
    const rows = own.map(({ danger, ...application }): Extension => ({
      ...application,
      hiddenDangerId: danger.id,
      findUserName: nameOf(danger.principalId),
      rectifyTime: danger.rectifyTime,
      userId: danger.acceptorId,
      userName: nameOf(danger.acceptorId),
    }))
    return pageOf(rows, fields)
  })
  function review(id: unknown, granted: boolean) {
    const { danger, applyTime } = applications().find((one) => one.id === id) ?? {}
    if (!danger) return deny('该申请已处理')
    if (danger.acceptorId !== employee()) return denied()
    Object.assign(danger, granted ? { isApply: 1, realityRectifyTime: applyTime } : { isApply: 2 })
    log(danger, granted ? `同意延期至${applyTime}` : '拒绝延期')
    return done()
  }
  safety(`${extension}/edit`, ({ id }) => review(id, true))
  safety(`${extension}/remove`, ({ ids }) => review(ids, false))
}
