import { day, dayTime } from '@/core/clock'
import { bare, type Company, type Row } from '../../company'
import { departments, unit } from '../../shared/departments'
import { photos } from '../../shared/photos'
import { denied, deny, done, nameOf, pageOf, placeOf, timeIn } from '../common'
import { outsideUnits } from '../dictionaries'
import { actsAt, flags, operations, otherTexts, type Permit, permitsOf, photographed } from '../permits'
import { peopleOf, personRows } from './people'

const base = 'app/highRiskRecord'
const pickers = 'app/ehsHiddenTroubleAccount'
/** The field for the opinion at each status; at 6 the earlier page sends the second. */
const opinions: Record<number, string[]> = {
  1: ['guardianTextarea'],
  2: ['opinionsApplication'],
  3: ['acceptorTextarea'],
  4: ['influenceTextarea'],
  5: ['factoryDeptTextarea'],
  6: ['annulusSecurityone', 'annulusSecurity'],
  10: ['annulusSecurity'],
}

export function permits(company: Company) {
  const { safety, employee, actor, person, now, badge } = company
  const find = (id: unknown) => permitsOf(company).find((permit) => permit.id === id)

  /** Lists are sent without check items, pictures and history. */
  const row = (permit: Permit): Partial<Permit> => ({
    ...permit,
    items: undefined,
    partyTheThirdImg: undefined,
    opinionsApplicationUser: undefined,
    annulusSecurityImg: undefined,
    ehsHighriskLog: undefined,
    ...placeOf(permit.deptId),
    applicantName: nameOf(permit.applicantId),
    appDeptName: person(permit.applicantId)?.deptName,
    guardianName: nameOf(permit.guardianId),
    confirmingPersonName: nameOf(permit.confirmingPerson),
    effectiveStartTime: permit.constructionTime,
    effectiveEndTime: permit.constructionEndTime,
  })
  const whole = (permit: Permit) => ({ ...row(permit), ...permit, ...permit.items, items: undefined })
  /** The app shows no opinion in the last row, which is the open step or the closing. */
  function trail({ ehsHighriskLog, status, confirmingPerson }: Permit) {
    const waiting = { userName: nameOf(confirmingPerson), data1: `待${operations[status]}`, data2: null }
    return status === 9 ? ehsHighriskLog : [...ehsHighriskLog, { ...waiting, approvalDate: null }]
  }
  safety(`${base}/getHighriskById`, ({ id, num }) => {
    const permit = find(id)
    if (!permit) return bare(null)
    return bare({ ...(num === '1' ? row(permit) : whole(permit)), ehsHighriskLog: trail(permit) })
  })

  const waiting = (who: string) => permitsOf(company).filter(({ confirmingPerson }) => confirmingPerson === who)
  const has = (...roles: string[]) => !!actor()?.roles.some((role) => roles.includes(role))
  badge('WDGWZF', (who) => waiting(who).length)
  safety(`${base}/list`, (fields) => pageOf(waiting(employee()).map(row), fields))
  safety(`${base}/highRiskList`, (fields) =>
    pageOf(has('safety', 'safetyHead', 'manager') ? permitsOf(company).map(row) : [], fields),
  )
  safety(`${base}/initdeptLevel/:user`, () => bare({ deptLevel: has('manager') ? 1 : unit(actor()?.unitId)?.level }))

  safety(`${base}/applicationForHighRiskOperation/:user`, () =>
    bare(actor() ? { userId: employee(), userName: actor()!.name, deptId: actor()!.deptNo } : null),
  )
  const colleagues = (deptId: unknown) => bare(personRows(peopleOf(deptId).filter((one) => one !== employee())))
  safety(`${pickers}/queryUser/:user`, () => colleagues(actor()?.deptNo))
  safety(`${pickers}/queryUserDept/:dept`, (_, { path }) => colleagues(path.dept))
  safety(`${pickers}/selectWorkAcceptorName`, () =>
    bare([{ acceptorId: actsAt[3], acceptorName: nameOf(actsAt[3]), deptName: person(actsAt[3]!)!.deptName }]),
  )
  safety(`${pickers}/selectAcceptorDeptUser`, ({ principalId }) =>
    bare(personRows([actsAt[principalId === actsAt[6] ? 10 : 5]!])),
  )
  safety(`${base}/selectDeptUser/:unit`, (_, { path }) =>
    bare(unit(path.unit) ? { deptName: unit(path.unit)!.name, userName: nameOf(actsAt[4]) } : null),
  )
  safety(`${base}/selectInfluence/:factory`, (_, { path }) =>
    bare(departments.filter(({ id }) => id !== path.factory).map(({ id, name }) => ({ deptId: id, deptName: name }))),
  )

  const uploads = new Map<string, string>()
  safety(`${base}/addhighRiskImg`, ({ img = '' }) => {
    if (!img.startsWith('/9j/')) return deny('图片格式不正确')
    const imgUrl = `highRisk/${uploads.size + 1}.jpg`
    uploads.set(imgUrl, img)
    return bare({ imgUrl })
  })
  /** The earlier wizard sends the photo itself, the current one sends its address. */
  const photoOf = (sent = '') => (sent.startsWith('/9j/') ? sent : uploads.get(sent))

  const log = (permit: Permit, data1: string, data2?: string) =>
    permit.ehsHighriskLog.push({
      userName: nameOf(employee()),
      data1,
      data2: data2 || null,
      approvalDate: dayTime(now()),
    })

  safety(`${base}/saveEhsHighriskOperation`, (fields) => {
    const { guardianId = '', partyTheThirdUserId, jobDescription, deptId = '' } = fields
    const outside = fields.partyTheThird === '1'
    const proofs = photographed.filter((flag) => fields[flag] === '1').map((flag) => `${flag}Img`)
    if (!fields.applicantId) return deny('缺少申请人，请重新加载申请人')
    if (!(outside ? partyTheThirdUserId : person(guardianId))) return deny('请选择监护人')
    if (!unit(deptId)) return deny('请选择施工部门')
    if (!jobDescription) return deny('请填写工作描述')
    if (!proofs.every((field) => photoOf(fields[field]))) return deny('照片不完整')

    const all = permitsOf(company)
    const foreman = outsideUnits.find(({ principalId }) => principalId === partyTheThirdUserId)
    const permit: Permit = {
      id: `${5001 + all.length}`,
      highRiskCode: `GW${String(all.length + 1).padStart(5, '0')}`,
      status: 1,
      licenceLevel: Number(fields.licenceLevel),
      jobCategory: fields.jobCategory,
      workingHeight: fields.workingHeight,
      jobDescription,
      applicantId: employee(),
      applicationTime: dayTime(now()),
      deptId,
      partyTheThird: outside ? 1 : 2,
      ...(outside
        ? {
            partyTheThirdUserName: foreman?.principalName ?? partyTheThirdUserId,
            partyTheThirdDeptName: fields.partyTheThirdDeptName,
            partyTheThirdImg: photoOf(fields.partyTheThirdImg),
          }
        : { guardianId }),
      constructionTime: fields.constructionTimeStr ?? day(now()),
      constructionEndTime: fields.constructionEndTimeStr ?? day(timeIn(company, 7)),
      // An outsider has no login: the guardian on site signs for him.
      confirmingPerson: outside ? actsAt[1]! : guardianId,
      ehsHighriskLog: [],
      items: Object.fromEntries([
        ...flags.map((flag) => [flag, Number(fields[flag] ?? 2)]),
        ...otherTexts.map((text) => [text, fields[text] ?? null]),
        ...proofs.map((field) => [field, photoOf(fields[field])]),
      ]),
    }
    log(permit, '提交申请')
    all.unshift(permit)
    return bare(1)
  })

  function moveTo(permit: Permit, status: number) {
    Object.assign(permit, { status, confirmingPerson: status === 7 ? permit.applicantId : actsAt[status] })
  }
  function cancel(permit: Permit, reason?: string) {
    log(permit, '作废', reason)
    log(permit, '许可证已关闭')
    moveTo(permit, 9)
  }
  const laterEnd = (fields: Row): string => fields.constructionEndTime || fields.effectiveEndTime || ''
  function faultOf({ status, constructionEndTime }: Permit, fields: Row) {
    if (status === 2 && fields.acceptorId !== actsAt[3]) return '请指定安全员'
    if (status === 3 && fields.isInfluence === '1' && !unit(fields.influenceDeptId)) return '请选择受影响方'
    if (status === 7 && laterEnd(fields) && laterEnd(fields) <= constructionEndTime) return '延期时间须晚于原结束时间'
  }
  function nextOf(permit: Permit, fields: Row) {
    const { status, licenceLevel, extension } = permit
    if (status === 3) return fields.isInfluence === '1' ? 4 : 5
    if (status === 5) return licenceLevel === 1 ? 6 : 7
    if (status === 8) return extension ? 7 : 11
    return { 1: 2, 2: 3, 4: 5, 6: 10, 10: 7, 7: 8, 11: 9 }[status]!
  }

  safety(`${base}/updateHighRisk`, (fields) => {
    const permit = find(fields.id)
    if (!permit) return deny('许可证不存在')
    const { status } = permit
    const voids = fields.status === '9' && status in opinions
    if (status === 9 || (!voids && Number(fields.status) !== status)) return deny('许可证状态已变化，不能进行此操作')
    if (permit.confirmingPerson !== employee()) return denied()
    if (voids) {
      if (!fields.reasonsDisagreement) return deny('请输入作废原因')
      cancel(permit, fields.reasonsDisagreement)
      return done()
    }
    const fault = faultOf(permit, fields)
    if (fault) return deny(fault)

    const next = nextOf(permit, fields)
    const opinion = opinions[status]?.map((field) => fields[field]).find(Boolean)
    if (status === 7) permit.extension = laterEnd(fields)
    if (status === 7 && permit.extension) log(permit, '申请延期', `延期至${permit.extension}`)
    else if (status === 8 && permit.extension) log(permit, '同意延期')
    else log(permit, operations[status]!, opinion)
    if (status === 8 && permit.extension)
      Object.assign(permit, { constructionEndTime: permit.extension, extension: '' })
    // Any picture serves as a signature, since the app only checks whether there is one.
    if (opinion && status === 2)
      Object.assign(permit, { opinionsApplication: opinion, opinionsApplicationUser: photos.clean })
    if (opinion && [6, 10].includes(status))
      Object.assign(permit, { annulusSecurity: opinion, annulusSecurityImg: photos.clean })
    moveTo(permit, next)
    return done()
  })

  safety(`${base}/toVoid`, ({ id, cancellationReason, cancellationReasonImgUrl = '' }) => {
    const permit = find(id)
    if (!has('manager')) return denied()
    if (!permit || permit.status === 9) return deny('许可证已关闭')
    if (!cancellationReasonImgUrl.startsWith('data:image/jpeg;base64,')) return deny('请拍摄现场照片')
    cancel(permit, cancellationReason)
    return bare(1)
  })
}
