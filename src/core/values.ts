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
/** What a Chinese keyboard makes of a figure, as figures are written: "５。５" is 5.5. */
export const narrow = (typed: string) =>
  typed.replace(/[０-９．，－＋]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) - 0xfee0)).replace(/[。｡]/g, '.')
/** A text that can only be read as one figure: "5500,5" and "1 200" could be meant as another. */
export const isFigure = (typed: string) => /^[+-]?(\d+\.?\d*|\.\d+)$/.test(typed.trim())

/** Two decimals, halves rounded away from zero; `none` where the value is no number. */
export const twoDecimals = (value: number, none = '-') =>
  Number.isNaN(value) ? none : value.toFixed(2).replace(/^-(0\.00)$/, '$1')

/** A text joined of a server's values, of which any may be missing: words`${row.GRADE} ${row.GRAPH_NO}`. */
export const words = (parts: TemplateStringsArray, ...values: unknown[]) =>
  String.raw({ raw: parts }, ...values.map(toText)).trim()

/** 1 and "1" are the same state or id; other than with `equals`, 0 is not "" and "01" is not 1. */
export const same = (a: unknown, b: unknown) => toText(a) === toText(b)

/** A cell as it reads: "1,234.50" is 1234.5, an empty one or a word 0. */
export const toAmount = (value: unknown) => parseFloat(toText(value).replace(/[,，]/g, '')) || 0

/** Adds a column up as it is written: 0.1 and 0.2 make 0.3. */
export function sum<T>(rows: readonly T[] | undefined, field: keyof T | ((row: T) => unknown)) {
  const amounts = (rows ?? []).map((row) => toAmount(typeof field === 'function' ? field(row) : row[field]))
  const decimals = amounts.reduce((most, amount) => Math.max(most, String(amount).split('.')[1]?.length ?? 0), 0)
  return Number(amounts.reduce((all, amount) => all + amount, 0).toFixed(Math.min(decimals, 8)))
}

/** A sum with two decimals, rounded as it is written: 1.005 is 1.01, where `toFixed` says 1.00. */
export const money = (amount: number) =>
  amount
    .toLocaleString('en', { minimumFractionDigits: 2, maximumFractionDigits: 2, useGrouping: false })
    .replace(/^-(0\.00)$/, '$1')
