import { type Company, refuse } from '../company'
import { improvements, type Member, stateOf } from '../shared/improvements'
import { filingsOf } from './filings'
import { isMine } from './rules'
import { nameOf, placeOf } from './staff'

/** The members of the improvements, with their shares. */
export function members(company: Company) {
  const { main, person, employee } = company
  const lists = () => improvements(company).members
  const record = (id: string) => improvements(company).records.find((one) => one.id === id)
  const filing = (id: string) => filingsOf(company).find((one) => one.id === id)
  let lastId = 5000

  /** Whether the user can change the members: those of his drafts, and of approved topics, which he may report. */
  function canEdit(id: string) {
    const [own, filed] = [record(id), filing(id)]
    if (own) return own.genEmp === employee() && stateOf(own) === 'draft'
    return filed ? stateOf(filed) === 'agreed' : isMine(company, id)
  }
  const placed = (empNo: string) => placeOf(person(empNo)!)

  main('leandetail/getLeanDetailList', ({ leanId = '' }) => ({
    beans: (lists().get(leanId) ?? []).map(({ id, empNo, weight }) => ({
      id,
      empName: nameOf(company, empNo),
      deptName: placed(empNo).deptName,
      workName: placed(empNo).workName,
      weight: String(weight),
    })),
  }))
  main('leanketi/queryUser', ({ id = '' }) => ({
    beans: (lists().get(id) ?? []).map((one) => ({
      id: one.id,
      EMPNAME: nameOf(company, one.empNo),
      DEPTNAME: placed(one.empNo).deptName,
      WORKNAME: placed(one.empNo).workName,
      WEIGHT: one.weight,
    })),
  }))

  main('leandetail/insertleanDetail', ({ leanId = '', empNo = '', weight }) => {
    const list = lists().get(leanId) ?? []
    if (!canEdit(leanId)) return refuse('该单据不能修改人员')
    if (!person(empNo)) return refuse('请选择员工')
    if (!(Number(weight) > 0 && Number(weight) <= 1)) return refuse('权重不正确')
    if (list.some((one) => one.empNo === empNo)) return refuse('该员工已经添加')
    if (list.length >= 5) return refuse('人员数量应小于等于5人')
    lists().set(leanId, [...list, { id: String(++lastId), empNo, weight: Number(weight) }])
    return {}
  })
  main('leandetail/deleteleanDetail', ({ id }) => {
    const found = [...lists()].find(([, list]) => list.some((one) => one.id === id))
    if (!found) return refuse('该人员已经删除')
    if (!canEdit(found[0])) return refuse('该单据不能修改人员')
    lists().set(
      found[0],
      found[1].filter((one) => one.id !== id),
    )
    return {}
  })

  /** Copies the members of a topic to its report. */
  main('leanketi/saveUserList', ({ newLeanId = '', id = '' }) => {
    if (!id) return {}
    const [report, filed] = [record(newLeanId), filing(id)]
    if (!report || report.genEmp !== employee() || report.reviews[0]?.date) return refuse('该单据不能修改人员')
    if (!filed || stateOf(filed) !== 'agreed') return refuse('没有找到该课题')
    for (const one of filingsOf(company)) if (one.reportId === newLeanId) one.reportId = undefined
    filed.reportId = newLeanId
    const copy = (one: Member) => ({ ...one, id: String(++lastId) })
    lists().set(newLeanId, (lists().get(id) ?? []).map(copy))
    return {}
  })
}
