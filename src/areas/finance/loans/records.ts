/** An entry of a list that the server offers. */
export interface Code {
  code: string
  desc: string
  [field: string]: unknown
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

/** A repayment of one loan; those entered here have no more than number, amount and date until they are saved. */
export interface Repayment {
  BILL_NO: string
  /** Yuan. */
  RE_MONEY: string | number
  RE_DATE: string
  /** The day it was entered. */
  RE_DATE1?: string
  /** "Y" when finance has audited it. */
  FIN_RE?: string
  FIN_EMP_NAME?: string
  FIN_RE_DATE?: string
}
