import { day } from '@/core/clock'
import { session } from '@/core/session'
import { home } from '@/core/settings'
import { sameText, toText } from '@/core/values'
import type { FormField } from '@/ui/fields/form'
import { named } from '../labels'
import type { Deposit, Refundable, RefundType } from './records'

/** An application form. The forms for a colleague have other fields and texts than those for the user himself. */
export interface Application {
  title: string
  type: RefundType
  /** In the order of the page. */
  fields: FormField[]
  /** The names of the sent fields, in their order. */
  sends: string
  /** The message if the phone number does not have 11 digits; without it, no number is required. */
  phone?: string
  /** The message after the application, if not the server's. */
  success?: string
  /** The bank account has to be entered. */
  bank?: true
  /** Only for a colleague. */
  behalf?: {
    /** The phone number is checked before the employee. */
    phoneFirst?: true
    /** The message if no employee was found. */
    unknown?: string
    /** The note if the employee has no refund or no bank card. */
    withoutCard?: string
    /** The question before the application is sent; by default it shows the bank card. */
    question?: string
    /** The typed employee number is sent with its blanks. */
    asTyped?: true
    /** The user's department is sent with the employee number. */
    withDept?: true
  }
}

export const lookUps: Record<RefundType, string> = {
  1: 'refundHistory/getCheckoutRefund',
  2: 'refundHistory/getBKRefund',
  3: 'refundHistory/getCarRefund',
  4: 'refundHistory/getByUserCode',
}
export const creations: Record<RefundType, string> = {
  1: 'refundHistory/insertKrvxAppRefundHistory',
  2: 'refundHistory/insertKrvxAppRefundHistory',
  3: 'refundHistory/insertCrkRefundHistory',
  4: 'refundHistory/insertSxyjAudit',
}
export const nothingToRefund = '没有可退款信息或已在审批中'
export const noBankCard = '请联系劳资员添加银行卡信息'

/** Shows the first and the last six digits. */
export const maskedId = (idcard: unknown) =>
  toText(idcard) && `${toText(idcard).slice(0, 6)}******${toText(idcard).slice(-6)}`

/** The result of a look-up, with the names of the form's fields. */
export function valuesOf(type: RefundType, found: Refundable & Deposit) {
  const { userCode, userName, deptName } = found
  const common = { userCode, userName, deptName, person: named(userName, userCode) }
  if (type === '4')
    return {
      ...common,
      // Only the number of the user's own department is known.
      unit: sameText(userCode, session.username) ? named(deptName, session.deptNo) : deptName,
      deptCode: session.deptNo,
      idNumber: found.idCard,
      masked: maskedId(found.idCard),
      paymentId: found.id,
      roomNo: found.roomNo,
      bednumber: found.bedNo,
      checkIn: found.rzDate,
      telephone: found.telephone,
      orderNubmer: found.yhNumber,
      beFrom: found.beFrom,
      bank: found.bank,
    }
  return {
    ...common,
    unit: named(deptName, found.deptCode),
    deptCode: found.deptCode,
    paymentId: found.paymentId,
    refundAmount: found.refundAmount,
    orderNubmer: found.orderNubmer,
    idNumber: found.idNumber,
    bank: found.paymentType,
    checkIn: type === '3' ? found.paymentDate : found.checkIn,
    roomNo: found.roomNo,
    bednumber: found.bednumber,
    place: [found.roomNo, found.bednumber].filter(Boolean).join('-'),
    ...(type === '3' && {
      carNo: found.CARNO,
      telephone: found.telephone,
      depositBankName: found.depositBankName,
      depositBankType: found.depositBankType || 'PDB',
      depositProvince: found.depositProvince || home.province,
      depositCity: found.depositCity || `${home.city}市`,
    }),
  }
}

const fixed = (name: string, label: string): FormField => ({ name, label, kind: 'fixed' })
const person = fixed('person', '姓名')
const name = fixed('userName', '姓名')
const unit = (label = '部门') => fixed('unit', label)
const amount = fixed('refundAmount', '退款金额')
const card = fixed('orderNubmer', '银行卡号')
const identity = fixed('idNumber', '身份证号')
const required = { props: { required: true } }
const phone: FormField = { name: 'telephone', label: '联系电话', kind: 'phone' }
const moveOut: FormField = { name: 'checkOutTime', label: '退宿时间', kind: 'date', start: () => day() }
const reason = (label: string): FormField => ({ name: 'refundReason', label, kind: 'wrapping' })
const stay = [fixed('checkIn', '入住时间'), phone, moveOut, reason('退宿原因')]
const bankDeposit = [
  fixed('roomNo', '房间号'),
  fixed('bednumber', '床位号'),
  { ...amount, start: '500' },
  fixed('masked', '身份证号'),
  fixed('checkIn', '入住日期'),
]
const bankCard = [card, fixed('beFrom', '来源'), fixed('bank', '开户行')]

const wrongPhone = '请填写正确手机号'
const wrongCardPhone = '请填写正确的联系电话！'
const bankDepositSends =
  'idNumber userName deptName deptCode paymentId refundType checkOutTime operation userCode roomNo bednumber refundAmount checkIn telephone orderNubmer beFrom bank'

export const applications = {
  deposit: {
    title: '押金退款申请',
    type: '1',
    fields: [person, unit(), amount, identity, card, ...stay],
    sends:
      'userCode userName deptName deptCode paymentId refundType operation bank refundAmount idNumber orderNubmer checkIn telephone checkOutTime refundReason',
    phone: wrongPhone,
  },
  card: {
    title: '补卡退款申请',
    type: '2',
    fields: [person, unit(), amount, card, identity, fixed('checkIn', '补卡支付时间'), phone],
    sends:
      'userCode userName deptName deptCode paymentId refundType operation bank refundAmount orderNubmer idNumber checkIn telephone',
    phone: wrongPhone,
    success: '申请成功',
  },
  vehicle: {
    title: '车辆出入卡退款申请',
    type: '3',
    fields: [
      person,
      fixed('checkIn', '办卡时间'),
      unit('单位'),
      amount,
      fixed('carNo', '车牌号'),
      { name: 'orderNubmer', label: '银行卡号', kind: 'wrapping', props: { required: true, inputmode: 'numeric' } },
      { name: 'depositBankName', label: '开户行', kind: 'wrapping', ...required },
      { name: 'depositBankType', label: '银行类型', kind: 'slot', ...required },
      { name: 'depositProvince', label: '开户省', kind: 'slot', ...required },
      { name: 'depositCity', label: '开户市', ...required },
      reason('退卡原因'),
      fixed('telephone', '联系电话'),
    ],
    sends:
      'userCode userName deptName deptCode paymentId refundType idNumber operation bank userNo checkIn deptNo refundAmount carNo orderNubmer depositBankName depositBankType depositProvince depositCity refundReason telephone',
    phone: wrongCardPhone,
    success: '申请成功',
    bank: true,
  },
  depositToCard: {
    title: '宿舍押金退至银行卡',
    type: '4',
    fields: [person, unit(), ...bankDeposit, phone, moveOut, ...bankCard],
    sends: bankDepositSends,
  },
  depositOnBehalf: {
    title: '押金退款申请',
    type: '1',
    fields: [person, unit(), amount, card, identity, ...stay],
    sends:
      'userName deptName deptCode paymentId refundType operation bank userCode refundAmount orderNubmer idNumber checkIn telephone checkOutTime refundReason',
    phone: wrongPhone,
    behalf: { withoutCard: noBankCard, asTyped: true },
  },
  cardOnBehalf: {
    title: '代补卡退款申请',
    type: '2',
    fields: [name, unit(), amount, card, identity, fixed('checkIn', '补卡支付时间'), phone],
    sends:
      'deptName deptCode paymentId refundType operation bank userCode userName refundAmount orderNubmer idNumber checkIn telephone',
    phone: wrongPhone,
    success: '申请成功',
    behalf: { phoneFirst: true },
  },
  vehicleOnBehalf: {
    // As the company calls it.
    title: '车辆出入卡退款申请(不允许代退车辆出去卡页面暂不用)',
    type: '3',
    fields: [
      person,
      fixed('checkIn', '办卡时间'),
      unit('单位'),
      amount,
      card,
      fixed('carNo', '车牌号'),
      reason('退卡原因'),
      fixed('telephone', '联系电话'),
    ],
    sends:
      'userName deptName deptCode paymentId refundType idNumber operation bank userCode checkIn deptNo refundAmount orderNubmer carNo refundReason telephone',
    phone: wrongCardPhone,
    success: '申请成功',
    behalf: { asTyped: true },
  },
  depositToCardOnBehalf: {
    title: '宿舍押金退款详情',
    type: '4',
    fields: [
      person,
      unit('部门名称'),
      ...bankDeposit,
      phone,
      ...bankCard,
      { name: 'checkOutTime', start: () => day() },
    ],
    sends: bankDepositSends,
    phone: wrongPhone,
    behalf: { phoneFirst: true },
  },
  /** An older form, which sends neither the clerk nor the payment channel. */
  olderDepositOnBehalf: {
    title: '押金退款申请',
    type: '1',
    fields: [name, unit(), amount, fixed('place', '房间号-床位号'), identity, ...stay],
    sends:
      'roomNo bednumber deptName deptCode orderNubmer paymentId refundType userCode userName refundAmount idNumber checkIn telephone checkOutTime refundReason',
    phone: wrongPhone,
    behalf: { phoneFirst: true, unknown: '信息填写错误', question: '确认提交退宿申请？', withDept: true },
  },
} satisfies Record<string, Application>
export type ApplicationName = keyof typeof applications
