/*
 * Generates the binding requests of mine staff and lets an area manager approve or refuse them.
 * The handlers find and change the row objects of one array per company, so a decision shows in
 * the lists and lowers the badge count. The contract search at the end only reads the shared sales
 * data.
 */
import dayjs from 'dayjs'
import type { Binding, Contract } from '@/areas/aftersale/repairs/records'
import { dayTime } from '@/core/clock'
import { type Company, perCompany, refuse } from '../../company'
import { mineSales } from '../../shared/mines'
import { acts, denied } from '../faults/rules'
import { erpCustomers, finds, paged } from '../records'

/** The newest first. */
export const bindings = perCompany(({ now }) =>
  Array.from({ length: 26 }, (_, i): Binding => {
    const { customerName, areaName } = erpCustomers[(i * 5) % erpCustomers.length]!
    // Each entry is 431 minutes older than the one before, which keeps the array newest first:
    // entry 0 was asked 50 minutes ago, entry 2 912 minutes ago.
    const asked = dayjs(now()).subtract(50 + i * 431, 'minute')
    // The first 12 wait with state 0. Of the rest, indexes 12, 16, 20 and 24 are refused (2) and
    // the others approved (1).
    return {
      id: String(826 - i),
      name: '韩曹袁于苏魏吕丁'[i % 8]! + ['志军', '宝林', '晓明', '春生', '国平', '瑞峰', '向东'][i % 7]!,
      job: ['机电矿长', '综采队长', '技术员', '检修班长'][i % 4]!,
      deptName: ['机电科', '综采一队', '综采二队'][i % 3]!,
      phone: `137${29_104_417 + i * 170_311}`,
      CUSTOMERNAME: customerName,
      areaName,
      createTime: dayTime(asked),
      state: i < 12 ? 0 : i % 4 ? 1 : 2,
      ...(i >= 12 && { auditId: '10010', auditTime: dayTime(asked.add(3, 'hour')) }),
    }
  }),
)

export default (company: Company) => {
  const { main, badge, employee, person, now } = company
  const binding = (id?: string) => bindings(company).find((one) => one.id === id)
  const noBinding = refuse('没有找到该绑定申请')

  main('app/information/getList', (fields) => {
    // State "0" asks for the waiting requests; any other value, or none, gives the decided ones.
    const found = bindings(company).filter(
      (one) => (fields.state === '0') === (one.state === 0) && finds(fields.fuzzyQuery, one.name, one.CUSTOMERNAME),
    )
    return paged(found, fields)
  })
  main('app/information/getById', ({ id }) => {
    const found = binding(id)
    if (!found) return noBinding
    // A copy, so that the auditor's name is looked up for the reply and not stored.
    const bean: Binding = { ...found, AUDITORNAME: person(found.auditId ?? '')?.name }
    return { bean }
  })
  main('app/information/updateInformation', ({ id, state }) => {
    if (!acts(company, 'areaManager')) return denied
    const found = binding(id)
    if (!found) return noBinding
    // A decision is final: states 1 and 2 are both truthy, so only a waiting request gets past
    // this line.
    if (found.state) return refuse('该绑定申请已审核，请刷新列表')
    if (state !== '1' && state !== '2') return refuse('状态不正确')
    Object.assign(found, { state: Number(state), auditId: employee(), auditTime: dayTime(now()) })
    return { returnMessage: state === '1' ? '绑定成功' : '已拒绝绑定' }
  })
  badge('BDSH', () => bindings(company).filter((one) => !one.state).length)

  main('app/warrantyBill/getAllContract', (fields) => {
    const found = mineSales(company).contracts.filter(({ no }) => finds(fields.fuzzyQuery, no))
    return paged(found, fields, ({ no }): Contract => ({ CONTRACTNO: no }))
  })
}
