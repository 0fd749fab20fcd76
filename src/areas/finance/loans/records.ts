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
