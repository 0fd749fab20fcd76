import { subtracts } from '@/core/helpers'
import { sameText, toText, words } from '@/core/values'
import type { Ticked } from '@/ui/lists/entries'
import type { InfoField } from '@/ui/records/info'
import type { Bill } from './records'

export const billDetails: InfoField<Bill>[] = [
  ['中标维护日期', 'BID_DATE1'],
  ['回款金额', 'RE_MONEY_A'],
  ['未回款金额', ({ MONEYS, RE_MONEY_A, BID_MONEY }) => subtracts(MONEYS, RE_MONEY_A, BID_MONEY)],
  ['借款单号', 'BILL_NO'],
  ['借款日期', 'BILL_DATE'],
  ['借款金额', 'MONEYS'],
  ['借款用途', 'BILL_TYPE'],
  ['客户', 'CUSTOMER_NAME'],
  ['招议标时间', 'BID_DATE'],
  ['招标编号', 'SECTION'],
  ['审核人', ({ FIN_BID_EMP_NAME, FIN_BID_EMP }) => words`${FIN_BID_EMP_NAME}${FIN_BID_EMP}`],
  ['审核日期', 'FIN_BID_DATE'],
]

/** The result of a tender, as it is entered. */
export interface Result extends Ticked {
  /** 'unticked': the user has removed the tick at 中标. */
  tender: 'open' | 'won' | 'lost' | 'unticked'
  announced: string
  kept: boolean
  fee: string
  invoiced: string
}

export const isAudited = (bill: Bill) => sameText(bill.FIN_BID, 'Y')
export const resultOf = (bill: Bill): Result => ({
  ticked: false,
  tender: bill.BID_FLAG === 'Y' ? 'won' : bill.BID_FLAG === 'N' ? 'lost' : 'open',
  announced: toText(bill.READ_DATE),
  kept: bill.AGREE_FLAG === 'Y',
  fee: toText(bill.BID_MONEY),
  invoiced: toText(bill.BID_FP_DATE),
})
/** Removing the tick at 中标 empties the fields that depend on it. */
export const whenWon = (won: boolean): Partial<Result> =>
  won ? { tender: 'won' } : { tender: 'unticked', announced: '', kept: false, fee: '', invoiced: '' }
export const takesDate = (bill: Bill, { tender }: Result) => !isAudited(bill) && tender !== 'unticked'
export const takesFee = (bill: Bill, { tender }: Result) => !isAudited(bill) && (tender === 'won' || tender === 'open')

/**
 * An amount in whole yuan, or undefined if the typed text is none. The requests separate their fields with "." and ",",
 * so that they cannot contain decimals.
 */
export const wholeYuan = (typed: unknown) => /^(\d+)(\.0*)?$/.exec(toText(typed).trim())?.[1]

/** A bill in the notation of `idqtys`. */
export const packed = (bill: Bill, { tender, kept, announced, fee, invoiced }: Result) =>
  [
    tender === 'won' ? 'Y' : 'N',
    kept ? 'Y' : 'N',
    announced.trim() || 'N',
    fee.trim() ? wholeYuan(fee) : 0,
    invoiced.trim() || 'N',
    bill.BILL_NO,
  ].join('.')

/** Whether nothing was entered that the bill does not say already. */
export const isUnchanged = (bill: Bill, result: Result) => packed(bill, result) === packed(bill, resultOf(bill))
