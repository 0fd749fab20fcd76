import { subtracts } from '@/core/helpers'
import { same, toText, words } from '@/core/values'
import type { InfoField } from '@/ui/records/info'

/** Money borrowed for a tender, and what became of it; dates are "yyyy-MM-dd". */
export interface Bill {
  BILL_NO: string
  BILL_DATE: string
  /** The loan, in yuan. */
  MONEYS: string | number
  /** What it was borrowed for. */
  BILL_TYPE: string
  CUSTOMER_NAME: string
  /** The day of the tender. */
  BID_DATE: string
  SECTION: string
  /** Repaid so far. */
  RE_MONEY_A: string | number

  /** "Y" when the tender was won, "N" when it was lost; empty until somebody has said so. */
  BID_FLAG: string | null
  /** The day the result was announced. */
  READ_DATE: string | null
  /** "Y" when the bond stays as a performance bond. */
  AGREE_FLAG: string | null
  /** The service fee of a tender that was won, and the date of its invoice. */
  BID_MONEY: string | number | null
  BID_FP_DATE: string | null
  /** The day the result was entered here. */
  BID_DATE1: string | null

  /** "Y" when finance has audited the result: from then on it can only be read. */
  FIN_BID: string
  FIN_BID_EMP_NAME: string
  FIN_BID_EMP: string
  FIN_BID_DATE: string
  [field: string]: unknown
}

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

/** What is entered for a bill. */
export interface Result {
  /** The bill goes along with the next 保存. */
  chosen: boolean
  /** 'taken back': the tick at 中标 was removed here. */
  tender: 'open' | 'won' | 'lost' | 'taken back'
  announced: string
  kept: boolean
  fee: string
  invoiced: string
}

export const isAudited = (bill: Bill) => same(bill.FIN_BID, 'Y')
export const resultOf = (bill: Bill): Result => ({
  chosen: false,
  tender: bill.BID_FLAG === 'Y' ? 'won' : bill.BID_FLAG === 'N' ? 'lost' : 'open',
  announced: toText(bill.READ_DATE),
  kept: bill.AGREE_FLAG === 'Y',
  fee: toText(bill.BID_MONEY),
  invoiced: toText(bill.BID_FP_DATE),
})
/** A tender that was not won has no fee and leaves no bond; without the tick nothing more is said about it. */
export const whenWon = (won: boolean): Partial<Result> =>
  won ? { tender: 'won' } : { tender: 'taken back', announced: '', kept: false, fee: '', invoiced: '' }
export const takesDate = (bill: Bill, { tender }: Result) => !isAudited(bill) && tender !== 'taken back'
export const takesFee = (bill: Bill, { tender }: Result) => !isAudited(bill) && (tender === 'won' || tender === 'open')

/**
 * An amount as it travels among fields that "." and "," part: whole yuan, without decimals. Nothing for any other,
 * which the server would take for several fields.
 */
export const wholeYuan = (typed: unknown) => /^(\d+)(\.0*)?$/.exec(toText(typed).trim())?.[1]

/** One bill in `idqtys`. */
export const packed = (bill: Bill, { tender, kept, announced, fee, invoiced }: Result) =>
  [
    tender === 'won' ? 'Y' : 'N',
    kept ? 'Y' : 'N',
    announced.trim() || 'N',
    fee.trim() ? wholeYuan(fee) : 0,
    invoiced.trim() || 'N',
    bill.BILL_NO,
  ].join('.')
