// Comparing values of the servers: a number may arrive as a text, and a missing field as null or not at all.

const decimal = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i

/** Reads a value as a number: null and "" are 0, a missing value and other texts are NaN. */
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

/** Missing, null, "", 0 and false are empty; "0" is not. */
export const isEmpty = (value: unknown) => equals(value, null) || equals(value, '')
export const isFilled = (value: unknown) => !isEmpty(value)
/** "0" is set; 0, false, "" and a missing value are not. */
export const isSet = (value: unknown) => !!value

/** Compares two texts alphabetically, everything else as numbers. */
export const less = (a: unknown, b: unknown) =>
  typeof a === 'string' && typeof b === 'string' ? a < b : toNumber(a) < toNumber(b)
export const atMost = (a: unknown, b: unknown) =>
  typeof a === 'string' && typeof b === 'string' ? a <= b : toNumber(a) <= toNumber(b)

export const toText = (value: unknown) => String(value ?? '')
export const orElse = (value: unknown, fallback: unknown) => toText(isEmpty(value) ? fallback : value)
/** The date of a time such as "2026-03-01 08:30:00". */
export const dateOf = (time: unknown) => toText(time).slice(0, 10)
/** Turns full-width digits and signs of a Chinese keyboard into ASCII: "５。５" becomes "5.5", "到付，另计" stays. */
export const narrow = (typed: string) =>
  /\p{Script=Han}/u.test(typed)
    ? typed
    : typed
        .replace(/[０-９．，－＋]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) - 0xfee0))
        .replace(/[。｡]/g, '.')
/** Whether a text is an unambiguous number: "5500,5" and "1 200" are not. */
export const isFigure = (typed: string) => /^[+-]?(\d+\.?\d*|\.\d+)$/.test(typed.trim())

/** Formats a number with two decimals; `none` stands for NaN. */
export const twoDecimals = (value: number, none = '-') =>
  Number.isNaN(value) ? none : value.toFixed(2).replace(/^-(0\.00)$/, '$1')

/** A template string in which missing values are empty: words`${row.GRADE} ${row.GRAPH_NO}`. */
export const words = (parts: TemplateStringsArray, ...values: unknown[]) =>
  String.raw({ raw: parts }, ...values.map(toText)).trim()

/** Gives a row's fields in capitals their usual names, where a server may send either: TRAN_SEQ becomes `tranSeq`. */
export function nameAsUsual(row: object) {
  const fields = row as Record<string, unknown>
  for (const name of Object.keys(fields))
    if (name === name.toUpperCase())
      fields[name.toLowerCase().replace(/_(.)/g, (_, letter: string) => letter.toUpperCase())] ??= fields[name]
}

/** Compares ids and states as texts: 1 is "1", but 0 is not "", and "01" is not 1. */
export const sameText = (a: unknown, b: unknown) => toText(a) === toText(b)

/** Parses an amount such as "1,234.50"; 0 if there is none. */
export const toAmount = (value: unknown) => parseFloat(toText(value).replace(/[,，]/g, '')) || 0

/** Sums up a field without binary rounding errors: 0.1 and 0.2 make 0.3. */
export function sum<T>(rows: readonly T[] | undefined, field: keyof T | ((row: T) => unknown)) {
  const amounts = (rows ?? []).map((row) => toAmount(typeof field === 'function' ? field(row) : row[field]))
  const decimals = amounts.reduce((most, amount) => Math.max(most, String(amount).split('.')[1]?.length ?? 0), 0)
  return Number(amounts.reduce((all, amount) => all + amount, 0).toFixed(Math.min(decimals, 8)))
}

/** Formats an amount with two decimals. Rounds 1.005 to 1.01, which `toFixed` does not. */
export const money = (amount: number) =>
  amount
    .toLocaleString('en', { minimumFractionDigits: 2, maximumFractionDigits: 2, useGrouping: false })
    .replace(/^-(0\.00)$/, '$1')
