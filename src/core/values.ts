// How the servers' values compare: a number may arrive as a text, an absent field as null or not at all.

const decimal = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i

/** A value read as a number: null and the empty text are 0, a missing value or any other text is none. */
export function toNumber(value: unknown): number {
  if (value === null) return 0
  if (typeof value === 'number' || typeof value === 'boolean') return Number(value)
  if (value === undefined) return NaN
  const text = String(value).trim()
  return text === '' || decimal.test(text) ? Number(text) : NaN
}

/** 1 equals "1" and 0 equals ""; null and missing equal each other only. */
export function equals(a: unknown, b: unknown): boolean {
  if (a === null || a === undefined || b === null || b === undefined) return (a ?? null) === (b ?? null)
  return typeof a === typeof b ? a === b : toNumber(a) === toNumber(b)
}

/** Missing, null, "" and what equals it: 0 and false are empty, "0" is not. */
export const isEmpty = (value: unknown) => equals(value, null) || equals(value, '')
/** "0" is set; 0, false, "" and a missing value are not. */
export const isSet = (value: unknown) => !!value

/** Two texts compare letter by letter, everything else as numbers. */
export const less = (a: unknown, b: unknown) =>
  typeof a === 'string' && typeof b === 'string' ? a < b : toNumber(a) < toNumber(b)
export const atMost = (a: unknown, b: unknown) =>
  typeof a === 'string' && typeof b === 'string' ? a <= b : toNumber(a) <= toNumber(b)

export const toText = (value: unknown) => String(value ?? '')
/** Two decimals, halves rounded away from zero; `none` where the value is no number. */
export const twoDecimals = (value: number, none = '-') =>
  Number.isNaN(value) ? none : value.toFixed(2).replace(/^-(0\.00)$/, '$1')
