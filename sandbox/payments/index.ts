import type { Company } from '../company'
import { cashierPages } from './cashier'
import checkIn from './check-in'
import orders from './orders'
import refunds from './refunds'
import vehicles from './vehicles'

export default (company: Company) => {
  for (const part of [orders, checkIn, vehicles, refunds]) part(company)
  cashierPages(company)

  const cell = (group: string, text: string, page: string, roles?: string[]) =>
    company.menu('service', { id: `service/${page}`, text, group, url: `service/${page}`, roles })
  const life = '生活服务'
  cell(life, '宿舍业务', 'xexj/dormBusiness')
  cell(life, '员工卡业务', 'xexj/employeeCardBusiness')
  cell(life, '车辆卡业务', 'xexj/carBusiness')
  cell(life, '外协单位卡', 'xexj/wxCardBusiness')
  cell(life, '现金业务', 'cashBusiness')
  cell(life, '代缴业务', 'surrender')
  cell(life, '缴费记录', 'paymentHistory')
  cell(life, '退款申请', 'refundAll')
  cell(life, '押金退款进度', 'tkcxByBank')
  const office = '宿舍与卡务'
  cell(office, '新入住申请确认', 'checkInTable', ['dormitory'])
  cell(office, '新入住申请登记', 'checkInRegister', ['dormitory'])
  cell(office, '房租续交确认', 'rentsConfirm', ['dormitory'])
  cell(office, '押金退款确认', 'checkoutTable', ['dormitory'])
  cell(office, '代办宿舍业务', 'xexj/dormBusinessD', ['dormitory'])
  cell(office, '车辆出入卡确认', 'crksq-query', ['cards'])
  cell(office, '车辆卡退款确认', 'CrkRefundTable', ['cards'])
  cell(office, '补卡退款确认', 'XXZX-BKRefundTable', ['cards'])
  cell(office, '补卡退款财务确认', 'BKRefundTable', ['finance'])
  cell(office, '代办退款', 'replaceRefundAll', ['dormitory', 'cards'])
}
