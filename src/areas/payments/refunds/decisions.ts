/*
 * Describes as data how four offices list refunds and decide on them, so that one list page and
 * one decision page can serve them all. An office's entry holds the action and refund type that
 * its list is read with, the fields its decision page shows, the names it sends and the action
 * that confirms. The field definitions at the top are shared between offices, and some depend on
 * the refund's type through `when`. The keys of `offices` become `OfficeName`, by which the page
 * map chooses an entry.
 */
import { sameText } from '@/core/values'
import type { FormField } from '@/ui/fields/form'
import type { Column } from '@/ui/tables/table'
import { named } from '../labels'
import type { Refund } from './records'

/** An office that confirms refunds: its list, and the page of a refund. */
export interface Office {
  list: { title: string; action: string; refundType: string; columns?: Column<Refund>[] }
  /** The page of a refund, and the fields that it gets from the list. */
  page: string
  /**
   * An office whose fields use `inDormitory` has to pass `refundType`, because that condition
   * reads it. In the entries below, whatever is passed is also named in `sends`; finance passes
   * and sends neither.
   */
  passes: ('refundType' | 'payType')[]
  fields: FormField[]
  /** The names of the sent fields, in their order. */
  sends: string
  action: string
  question: [text: string, title: string]
  refused: string
}

const fixed = (name: string, label: string, when?: FormField['when']): FormField => ({
  name,
  label,
  kind: 'fixed',
  when,
})
/**
 * False for card refunds, so 2 and '2' both leave the field out, while '1' keeps it. `Refund`
 * allows the type as a number or as text, hence `sameText` instead of `===`.
 */
const inDormitory: FormField['when'] = ({ refundType }) => !sameText(refundType, 2)
const who = [fixed('person', '姓名'), fixed('unit', '部门'), fixed('refundAmount', '退款金额')]
const identity = fixed('idNumber', '身份证号')
const phone: FormField = { name: 'telephone', label: '联系电话', kind: 'phone' }
/**
 * Vehicles use it without a condition, whereas `stay` ties it to `inDormitory`.
 */
const reason = (when?: FormField['when']): FormField => ({
  name: 'refundReason',
  label: '退宿原因',
  kind: 'wrapping',
  when,
})
/**
 * Shared by dormitory and cards. For a refund of type 2, only the identity number and the phone
 * remain, as the other four fields carry the condition.
 */
const stay = [
  fixed('place', '房间号-床位号', inDormitory),
  identity,
  fixed('checkIn', '入住时间', inDormitory),
  phone,
  fixed('checkOutTime', '退宿时间', inDormitory),
  reason(inDormitory),
]

/**
 * Each `page` equals the end of a path in the page map, such as `financeConfirm` in
 * `service/financeConfirm`, so the two have to change together. Dormitory and finance read their
 * lists through the same action and differ there in `refundType`, '1' against '2'.
 */
export const offices = {
  dormitory: {
    list: {
      title: '押金退款确认',
      action: 'refundHistory/getUnCheckoutConfirm',
      refundType: '1',
      columns: [
        { title: '房间号床位号', value: ({ roomNo, bednumber }) => [roomNo, bednumber].filter(Boolean).join('-') },
        { title: '退宿时间', value: 'checkOutTime' },
      ],
    },
    page: 'checkoutConfirm',
    passes: ['refundType', 'payType'],
    fields: [...who, ...stay],
    sends:
      'id userCode roomNo bednumber userName deptName deptCode orderNubmer paymentId confirmUser refundType payType refundAmount idNumber checkIn telephone checkOutTime refundReason',
    action: 'refundHistory/confirmCheckout',
    question: ['确认退款？', '确认'],
    refused: '失败',
  },
  vehicles: {
    list: { title: '车辆出入卡退款确认', action: 'refundHistory/getUnCheckCrkConfirm', refundType: '3' },
    page: 'CrkoutConfirm',
    passes: ['refundType', 'payType'],
    fields: [...who, fixed('cardNumber', '身份证号'), fixed('checkIn', '办卡时间'), phone, reason()],
    sends:
      'id userCode orderNubmer paymentId confirmUser refundType payType refundAmount cardNumber checkIn telephone refundReason',
    action: 'refundHistory/confirmCheckout',
    question: ['确认退款？', '确认'],
    refused: '失败',
  },
  /** Its refunds then have to be confirmed by finance. */
  cards: {
    list: { title: '补卡退款确认', action: 'xxzxRefundConfirm/getAll', refundType: '2' },
    page: 'XXZX-checkoutConfirm',
    passes: ['refundType'],
    fields: [...who, ...stay],
    sends: 'id userName confirmUser refundType refundAmount idNumber checkIn telephone checkOutTime refundReason',
    action: 'xxzxRefundConfirm/confirmCheckout',
    question: ['确认后将发送给财务审批,是否确认?', '提示'],
    refused: '操作失败',
  },
  finance: {
    list: { title: '补卡退款确认', action: 'refundHistory/getUnCheckoutConfirm', refundType: '2' },
    page: 'financeConfirm',
    passes: [],
    fields: [...who, identity, fixed('checkIn', '申请时间'), fixed('telephone', '联系电话')],
    sends:
      'id userCode userName deptName deptCode orderNubmer paymentId confirmUser refundAmount idNumber checkIn telephone',
    action: 'xxzxRefundConfirm/finaceConfirm',
    question: ['确认退款？', '确认'],
    refused: '失败',
  },
} satisfies Record<string, Office>
export type OfficeName = keyof typeof offices

/**
 * The first column counts from the row's position, so position 0 shows 1.
 */
export const columns: Column<Refund>[] = [
  { title: '序号', value: (_, at) => at + 1 },
  { title: '申请人', value: (row) => named(row.userName, row.userCode), pin: true },
  { title: '部门', value: (row) => named(row.deptName, row.deptCode) },
  { title: '退款金额', value: 'refundAmount', align: 'right' },
  { title: '业务类型', value: 'refundTypeIpt' },
]
