/** The same for all new residents, in yuan. */
export const deposit = 500
export const beddingFee = 300

/** A request for a bed, which the office has to confirm. */
export type CheckInRequest = {
  /** Also the number of the order. */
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

/** The order of a new resident, who has to get a bed. */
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

/** The data with which a new resident is registered. */
export type Registration = {
  fileno?: string
  /** Sent back unchanged. */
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
