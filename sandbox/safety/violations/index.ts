import type { State, Violation as Shown } from '@/areas/safety/violations/records'
import { dayTime } from '@/core/clock'
import { type Company, refuse, type Row } from '../../company'
import { cutPage } from '../../shared/rows'
import { conferences, factories, levels, punishments, states, types, type Violation, violations } from './records'

export default ({ main, menu, person, actor, employee, now }: Company) => {
  const records = violations(now())
  const notices = conferences(now())
  let lastId = 1000 + records.length

  const is = (role: string) => !!actor()?.roles.includes(role)
  const denied = refuse('您没有此操作的权限')
  const name = (list: { id: string; name: string }[], id?: string) => list.find((one) => one.id === id)?.name ?? ''
  /** A record as the app gets it, with the names for its ids. */
  const shown = (record: Violation): Shown => ({
    ...record,
    stateName: states[record.state],
    factoryName: factories.find((one) => one.ID === record.factoryId)?.WORK_DESC,
    illegalTypeName: name(types, record.illegalTypeId),
    illegalLevalName: name(levels, record.illegalLevelId),
    punishName: name(punishments, record.punishLevelId),
    personMsg: record.illegalPersonId && `${person(record.illegalPersonId)?.name}（${record.illegalPersonId}）`,
    illegalDescribeName: record.state === 6 ? ['维持原判', '修改处罚'][Number(record.appealResult)] : '',
  })
  /** Lists are sent without photos. */
  const row = (record: Violation): Shown => ({ ...shown(record), temppic: '', changePicStr: '', appealPicStr: '' })
  const newest = (time: keyof Violation, ...wanted: number[]) =>
    records
      .filter((record) => wanted.includes(record.state))
      .sort((a, b) => String(b[time] ?? '').localeCompare(String(a[time] ?? '')))

  const photosFit = (text = '') => {
    const photos = text.split(',')
    return photos.length <= 5 && photos.every((photo) => photo.startsWith('/9j/'))
  }
  function problem({ factoryId, illegalTypeId, deviceId, illegalDescribe, temppic }: Row) {
    if (!factories.some((one) => one.ID === factoryId)) return '请选择厂区'
    if (!name(types, illegalTypeId)) return '请选择问题类别'
    if (!deviceId || !illegalDescribe) return '请填写资产编号和问题描述'
    if (!photosFit(temppic)) return '照片无法识别，请重新添加'
  }
  const punished = ({ illegalPersonId, illegalLevelId, punishLevelId }: Row) =>
    !!person(illegalPersonId) && !!name(levels, illegalLevelId) && !!name(punishments, punishLevelId)

  main('aqhb/getAllFactory', () => ({ beans: factories.map(({ ID, WORK_DESC }) => ({ ID, WORK_DESC })) }))
  main('aqhb/getIllegalType', () => ({ beans: types }))
  main('aqhb/getIllegalLevel', () => ({ beans: levels }))
  main('aqhb/getPunishLevelt', () => ({ beans: punishments }))
  main('aqhb/getPersonByFactory', ({ factoryId }) => ({
    beans: (factories.find((one) => one.ID === factoryId)?.people ?? []).map((EID) => ({
      EID,
      NAME: person(EID)?.name,
    })),
  }))

  main('aqhb/bginsert', ({ exposurePersonId, factoryId, deviceId, illegalTypeId, illegalDescribe, temppic }) => {
    if (!exposurePersonId || exposurePersonId !== employee()) return denied
    const fields = { factoryId, deviceId, illegalTypeId, illegalDescribe, temppic } as Violation
    const wrong = problem(fields)
    if (wrong) return refuse(wrong)
    records.push({ ...fields, id: ++lastId, state: 0, exposurePersonId, exposureTime: dayTime(now()) })
    return { returnMessage: '曝光成功' }
  })

  main('aqhb/wzinsert', ({ state, safetyPersonId, ...fields }) => {
    if (!is('safety') || safetyPersonId !== employee()) return denied
    const wrong = problem(fields)
    if (wrong) return refuse(wrong)
    if (!['2', '3'].includes(state!)) return refuse('状态不正确')
    if (state === '3' && !punished(fields)) return refuse('请选择问题相关人员、级别和处罚标准')
    const { factoryId, deviceId, illegalTypeId, illegalDescribe, temppic } = fields as unknown as Violation
    const record: Violation = {
      id: ++lastId,
      state: Number(state) as State,
      factoryId,
      deviceId,
      illegalTypeId,
      illegalDescribe,
      temppic,
      judgeIllegalTime: dayTime(now()),
    }
    if (state === '3') punish(record, fields)
    records.push(record)
    return { returnMessage: '录入成功', object: record.id }
  })
  function punish(record: Violation, { illegalPersonId, illegalLevelId, punishLevelId }: Row) {
    Object.assign(record, { state: 3, illegalPersonId, illegalLevelId, punishLevelId, judgePunishTime: dayTime(now()) })
  }

  const find = (id?: string) => records.find((record) => String(record.id) === id)
  /** The state that has to precede each new state. */
  const before: Record<string, number> = { 1: 0, 2: 0, 3: 2, 6: 5 }
  main('aqhb/updateIllegalInfo', ({ id, state, appealResult, ...fields }) => {
    if (!is('safety') || (fields.safetyPersonId && fields.safetyPersonId !== employee())) return denied
    const record = find(id)
    if (!record || before[state!] !== record.state) return refuse('该问题已被处理，请刷新列表')
    const time = dayTime(now())
    if (state === '3') {
      if (!punished(fields)) return refuse('请选择问题相关人员、级别和处罚标准')
      punish(record, fields)
    } else if (state === '6') {
      const { illegalLevelId, punishLevelId } = fields
      if (appealResult === '1') {
        if (!name(levels, illegalLevelId) || !name(punishments, punishLevelId)) return refuse('请选择级别和处罚标准')
        Object.assign(record, { illegalLevelId, punishLevelId })
      } else if (appealResult !== '0') return refuse('处理结果不正确')
      Object.assign(record, { state: 6, appealResult: Number(appealResult), appealDealTime: time })
    } else Object.assign(record, { state: Number(state) }, state === '2' && { judgeIllegalTime: time })
    return { returnMessage: '操作成功' }
  })

  /** The factory manager's answer to a punishment. */
  const answer = (change: (fields: Row) => Partial<Violation>) => (fields: Row) => {
    if (!is('factory') || fields.factoryManagerId !== employee()) return denied
    const record = find(fields.id)
    if (record?.state !== 3) return refuse('该问题已被处理，请刷新列表')
    if (!photosFit(fields.temppic)) return refuse('照片无法识别，请重新添加')
    Object.assign(record, change(fields))
    return { returnMessage: '提交成功' }
  }
  main(
    'aqhb/zginsert',
    answer(({ changeDescribe, temppic }) => ({
      state: 4,
      changeDescribe,
      changePicStr: temppic,
      confirmChangeTime: dayTime(now()),
    })),
  )
  main(
    'aqhb/ssinsert',
    answer(({ appealReason, temppic }) => ({
      state: 5,
      appealReason,
      appealPicStr: temppic,
      appealTime: dayTime(now()),
    })),
  )

  main('aqhb/getIllegalMsgByState', ({ state, ...fields }) => {
    if (!is('safety')) return denied
    const rows = newest(state === '0' ? 'exposureTime' : 'judgeIllegalTime', Number(state))
    return { object: cutPage(rows.map(row), fields) }
  })
  main('aqhb/getIllegalChangeListMsg', ({ tabPage, ...fields }) => {
    if (!is('factory')) return denied
    const rows = newest('judgePunishTime', Number(tabPage) + 2)
    return { bean: { showList: cutPage(rows.map(row), fields) } }
  })
  main('aqhb/getSeeIllegalChangeListMsg', (fields) => ({
    bean: { showList: cutPage(newest('judgePunishTime', 3, 4, 5, 6).map(row), fields) },
  }))
  main('aqhb/getIAppealListMsg', ({ tabPage, ...fields }) => {
    if (!is('safety')) return denied
    return { bean: { showList: cutPage(newest('appealTime', tabPage === '2' ? 6 : 5).map(row), fields) } }
  })
  const detail = ({ id }: Row) => {
    const record = find(id)
    return record ? { bean: shown(record) } : refuse('没有找到该问题')
  }
  main('aqhb/getBgtMsgById', detail)
  main('aqhb/getIllegalMsgById', detail)

  main('aqhb/safetyConference/getList', (fields) => ({
    beans: cutPage(notices, fields).map(({ id, title, createTime }) => ({
      id,
      title,
      createTime,
    })),
  }))
  main('aqhb/safetyConference/getById', ({ id }) => {
    const notice = notices.find((one) => String(one.id) === id)
    return notice ? { bean: notice } : refuse('没有找到该通知')
  })

  const cell = (url: string, text: string, ...roles: string[]) =>
    menu('service', { id: url, text, group: '安全环保', url, roles: roles.length ? roles : undefined })
  cell('service/aqhb/bgt', '我要曝光')
  cell('service/aqhb/bgtlist', '曝光列表', 'safety')
  cell('service/aqhb/illegal_input', '问题录入', 'safety')
  cell('service/aqhb/illegal_record', '问题记录', 'safety')
  cell('service/aqhb/illegal_appeal_list', '问题申诉', 'safety')
  cell('service/aqhb/illegal_change_list', '问题整改', 'factory')
  cell('service/aqhb/illegal_change_list_look', '整改查看', 'safety', 'factory')
  cell('service/aqhb/aqdhlist', '安全大会')
}
