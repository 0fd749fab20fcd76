/*
 * Keeps the customer records of the mines: searching the ERP customers, adding one of them as a
 * record, and editing its site data. The history has no store of its own, as it is read from the
 * snapshots that the reports carry. Adding and editing need the service or area manager role,
 * while the lists are open to every caller of these handlers.
 */
import type { MineSnapshot } from '@/areas/aftersale/repairs/records'
import { dayTime } from '@/core/clock'
import { type Company, refuse } from '../../company'
import { afterSale } from '../cases'
import { acts, denied } from '../faults/rules'
import { erpCustomers, finds, paged, siteOf, type StoredReport } from '../records'

const noCustomer = refuse('没有找到该客户')
const snapshotOf = ({ snapshot, warrantyBillId, createTime }: StoredReport): MineSnapshot => ({
  ...snapshot,
  warrantyBillId,
  CDEPTNAME: snapshot.customerName,
  CREATETIME: createTime,
})

export default (company: Company) => {
  const { main, now } = company
  const books = () => afterSale(company)
  const customer = (cid?: string) => books().customers.find((one) => one.cid === cid)
  const keeps = () => acts(company, 'service') || acts(company, 'areaManager')

  main('app/customer/getERPCustomer', (fields) => {
    const found = erpCustomers.filter((one) => finds(fields.name, one.customerName))
    return paged(found, fields)
  })
  main('app/customer/getList', (fields) => {
    const found = books().customers.filter((one) => finds(fields.name, one.customerName))
    // `filter` has made a new array, so sorting it leaves the stored order alone.
    return paged(
      found.sort((a, b) => b.updateTime.localeCompare(a.updateTime)),
      fields,
    )
  })
  main('app/customer/getById', ({ cid }) => (customer(cid) ? { object: customer(cid) } : noCustomer))
  main('app/customer/insertCustomerInfo', (fields) => {
    if (!keeps()) return denied
    const known = erpCustomers.find(
      (one) => one.customerCode === fields.customerNo && one.cdeptCode === fields.cdeptCode,
    )
    if (!known) return noCustomer
    // The ERP record calls the code `customerCode`, the customer record `customerNo`; the other
    // fields are taken over as they are.
    const { customerCode: customerNo, ...pit } = known
    // The code alone does not identify a customer, since two pits share it and differ in
    // `cdeptCode`, which ends in 01 or 02.
    if (books().customerOf({ customerId: customerNo, cdeptCode: pit.cdeptCode }))
      return refuse('该客户已存在，请在客户列表中编辑')
    // `siteOf` picks out the site fields only, so a form cannot set the id, the number or the
    // name.
    books().customers.push({ ...pit, ...siteOf(fields), cid: books().nextId(), customerNo, updateTime: dayTime(now()) })
  })
  main('app/customer/updateCustomerInfo', (fields) => {
    if (!keeps()) return denied
    const kept = customer(fields.cid)
    if (!kept) return noCustomer
    // `siteOf` returns every site field, so one that the form leaves out is overwritten with null.
    Object.assign(kept, siteOf(fields), { updateTime: dayTime(now()) })
  })

  main('app/CustomerHistory/getCustomerHistoryListByCid', (fields) => {
    const reports = books().reports.filter((one) => one.snapshot.cid === fields.cid)
    return paged(reports, fields, snapshotOf)
  })
  main('app/CustomerHistory/getCustomerHistoryDetailByWarrantyBillId', ({ warrantyBillId }) => {
    const report = books().reportOn(warrantyBillId)
    return report ? { object: snapshotOf(report) } : refuse('没有找到该修改记录')
  })
}
