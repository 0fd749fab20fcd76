/** Yuan that are fixed for every new resident. */
export const deposit = 500
export const beddingFee = 300

/** A wish for a bed that the office has not confirmed yet. */
export type CheckInRequest = {
  /** Becomes the number of the order. */
  REQ_NO: string
  EMPLOYEE_NO?: string
  NAME?: string
  DEPT_NAME?: string
  DEPT_NO?: string
  DATE_WORK?: string
  DATE_REQ?: string
  DATE_START?: string
  DATE_END?: string
  /** The deposit with the rent of the first stay. */
  PAY_MONEY?: string | number
  /** A colour that the server chooses for the name. */
  STATUS?: string
}

/** A new resident's payment, until he has a bed. */
export type CheckIn = {
  billNo: string
  userCode?: string
  userName?: string
  DEPT_NAME?: string
  DEPT_NO?: string
  payMoney?: string | number
  dateStart?: string
  dateEnd?: string
  paymentStateName?: string
}

/** A new resident as the dormitory's books want him. */
export type Registration = {
  fileno?: string
  /** Passed on as it came. */
  isNew?: string
  NAME?: string
  CARD_NUMBER?: string
  DEPT_NO?: string
  deptnote?: string
  /** "0" is male. */
  SEX?: string | number
  EMPLOYEE_NO?: string
  OFFICE_TEL?: string
  MARRIAGE_STATUS?: string
  DATE_START?: string
  DATE_END?: string
  CONTACTS?: string
  RELATION_TEL?: string
  PAY_MONEY?: string | number
}

export type FreeBed = { roomBed: string; ROOMNO?: string; BEDNUMBER?: string }
