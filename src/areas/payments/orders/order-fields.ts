import { session } from '@/core/session'
import { toAmount, toText } from '@/core/values'
import { choicesOf, type FormField, type Values } from '@/ui/fields/form'
import { deposit, innerCard, type Occupant, outerCard, type PayType, rent } from '../records'
import { monthsAfter } from './lease'

/** The deposit in a new resident's first payment; the rest is rent. */
export const depositPart = 500
const lost = '1'
/** The price of a card for an outside unit: "1" if the old one is lost, "2" if not. */
const cardPrice: Record<string, string> = { [lost]: '200', '2': '100' }
/** The message if a card for an outside unit has no company or number, or no telephone. */
export const unknownCard = '请添加公司名称 、卡号、联系电话'

export const titles: Partial<Record<PayType, string>> = {
  [rent]: '房租续交',
  [deposit]: '新入住押金',
  [innerCard]: '补卡（内部员工）',
  [outerCard]: '补卡（外部员工）',
}

/** The fields of an order, as they are sent. */
export const orderFields = [
  'userCode',
  'paymentMoney',
  'userName',
  'roomNo',
  'bednumber',
  'qty',
  'leasetermStart',
  'leasetermEnd',
  'payType',
  'notes',
  'billNo',
  'linkmanTel',
  'cardNo',
  'company',
  'fileno',
  'draweeNo',
  'draweeName',
] as const

/** An order's form: what is sent, and what it shows besides. */
export type Order = Record<(typeof orderFields)[number] | 'depositPart' | 'rentPart' | 'rentDays' | 'lost', unknown>
const fixed = (name: keyof Order, label: string): FormField<Order> => ({ name, label, kind: 'fixed' })
const money = fixed('paymentMoney', '金额/(元)')
/** The visible fields of each kind of order. */
export const shownFields: Partial<Record<PayType, FormField<Order>[]>> = {
  [rent]: [
    fixed('roomNo', '房间号'),
    fixed('bednumber', '床位号'),
    { name: 'qty', label: '续交月数', choices: choicesOf('1') },
    money,
    fixed('leasetermEnd', '续租到期'),
    fixed('leasetermStart', '原租期到期'),
  ],
  [deposit]: [
    fixed('depositPart', '押金金额'),
    fixed('rentPart', '租金金额'),
    money,
    fixed('leasetermEnd', '入住结束时间'),
    fixed('leasetermStart', '入住开始时间'),
  ],
  [innerCard]: [money],
  [outerCard]: [
    { name: 'company', label: '公司名称' },
    { name: 'cardNo', label: '卡号' },
    { name: 'linkmanTel', label: '联系电话', kind: 'phone', missing: unknownCard },
    {
      name: 'lost',
      label: '卡是否丢失',
      kind: 'buttons',
      choices: choicesOf([lost, '已丢失'], ['2', '未丢失']),
      after: (values: Values<Order>) => (values.paymentMoney = cardPrice[values.lost]!),
    },
    money,
  ],
}

/** The person that the order is for, and his unit, each with a label. */
export function whoOf(kind: PayType, { userName, userId, userCode, fileno, ...of }: Occupant): [string, string][] {
  const [name, number] = [toText(userName), { [rent]: `档案号:${toText(fileno)}`, [deposit]: toText(userCode) }]
  const unit = kind === deposit ? toText(of.deptName) : `${toText(of.deptname)}（${toText(of.deptNo)}）`
  const label = { [innerCard]: '补卡人', [outerCard]: '代补卡人' }[kind as string] ?? '人员入住'
  return [
    [label, `${name}(${number[kind as string] ?? toText(userId)})`],
    ['单位', unit],
  ]
}

/** The start values of an order. */
export function startOf(kind: PayType, occupant: Occupant, monthlyRent = occupant.realRent) {
  const stays = kind === rent || kind === deposit
  const paymentMoney = {
    [rent]: monthlyRent,
    [deposit]: occupant.paymentMoney,
    [innerCard]: 30,
    [outerCard]: cardPrice[lost],
  }[kind as string]
  return {
    userCode: occupant.userId ?? occupant.userCode,
    userName: occupant.userName,
    draweeNo: session.username,
    draweeName: occupant.userName,
    notes: occupant.userName,
    payType: kind,
    qty: 1,
    paymentMoney,
    depositPart,
    rentPart: toAmount(paymentMoney) - depositPart,
    lost,
    ...(kind === rent && { roomNo: occupant.roomNo, bednumber: occupant.bedNumber, fileno: occupant.fileno }),
    ...(kind === deposit && { billNo: occupant.billNo }),
    ...(stays && {
      leasetermStart: occupant.leasetermStart,
      leasetermEnd: kind === rent ? monthsAfter(occupant.leasetermStart, 1) : occupant.leasetermEnd,
    }),
  }
}
