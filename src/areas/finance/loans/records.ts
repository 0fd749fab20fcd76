/** A choice from the server. */
export interface Code {
  code: string
  desc: string
}

/** An application for a loan; the last three fields are only for a tender. */
export interface Loan {
  moneyPlan: string
  /** 01 to the borrower, 02 to a company. */
  fkType: string
  footCode: string
  /** Its purpose. */
  notes: string
  /** The payee. */
  acceptMan: string
  accountBank: string
  accountNo: string
  bankType: string
  bankProvince: string
  bankCity: string
  fkNote: string
  /** The number of a business trip. */
  contractNo: string
  fundsFlow: string
  customerName: string
  bidDate: string
  section: string
}

/** The borrower's own bank account. */
export interface BankAccount {
  NAME: string
  DEPOSIT_BANK_NAME: string
  DEPOSIT_ACCOUNTS: string
  /** A code of the list of bank types. */
  DEPOSIT_BANK_TYPE: string
  /** A code of the list of provinces. */
  DEPOSIT_PROVINCE: string
  DEPOSIT_CITY: string
}

/** A loan for a tender, with the result of the tender. */
export interface Bill {
  BILL_NO: string
  BILL_DATE: string
  /** The loan, in yuan. */
  MONEYS: string | number
  /** Its purpose. */
  BILL_TYPE: string
  CUSTOMER_NAME?: string
  /** The day of the tender. */
  BID_DATE?: string
  SECTION?: string
  /** Repaid so far. */
  RE_MONEY_A: string | number

  /** "Y" if the tender was won, "N" if it was lost; empty until the result is entered. */
  BID_FLAG?: string | null
  /** The day the result was announced. */
  READ_DATE?: string | null
  /** "Y" if the deposit becomes a performance bond. */
  AGREE_FLAG?: string | null
  /** The service fee of a tender that was won, and the date of its invoice. */
  BID_MONEY?: string | number | null
  BID_FP_DATE?: string | null
  /** The day the result was entered here. */
  BID_DATE1?: string | null

  /** "Y" if finance has audited the result, which can then no longer be changed. */
  FIN_BID: string
  FIN_BID_EMP_NAME: string
  FIN_BID_EMP: string
  FIN_BID_DATE: string
}

/** A repayment of a loan. New ones have only number, amount and date until they are saved. */
export interface Repayment {
  BILL_NO: string
  /** Yuan. */
  RE_MONEY: string | number
  RE_DATE: string
  /** The day it was entered. */
  RE_DATE1?: string
  /** "Y" if finance has audited it. */
  FIN_RE?: string
  FIN_EMP_NAME?: string
  FIN_RE_DATE?: string
}
