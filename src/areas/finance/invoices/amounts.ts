import { settings } from '@/core/settings'
import { toText } from '@/core/values'

const figures = '零壹贰叁肆伍陆柒捌玖'
const units: Record<string, number> = { 拾: 10, 佰: 100, 仟: 1000 }

/** Converts an amount in Chinese numerals: 壹佰伍拾元整 becomes "¥150.00". */
export function moneyBigToSmall(text?: string | null) {
  const signs = toText(text)
  if (![...signs].some((sign) => figures.includes(sign) || sign in units)) return `¥${/[\d.,]+/.exec(signs) ?? ''}`
  let [whole, section, figure, cents] = [0, 0, 0, 0]
  const take = () => {
    const sum = section + figure
    section = figure = 0
    return sum
  }
  for (const sign of signs) {
    if (figures.includes(sign)) figure = figures.indexOf(sign)
    else if (sign in units) {
      section += (figure || 1) * units[sign]!
      figure = 0
    } else if (sign === '万') whole += take() * 1e4
    else if (sign === '亿') whole = (whole + take()) * 1e8
    else if (sign === '元') whole += take()
    else if (sign === '角') cents += take() * 10
    else if (sign === '分') cents += take()
  }
  return `¥${whole + take()}.${String(cents).padStart(2, '0')}`
}

/** Writes the currency first: "35.50元" becomes "¥35.50". */
export function ifHaveYuan(text?: string | null) {
  const figure = toText(text).replace('元', '')
  return /[¥￥]/.test(figure) ? figure : `¥${figure}`
}

/** Whether it is a special VAT invoice, which also shows the amount before tax and all data of the buyer. */
export const ifIsZhuanPiao = (flag: unknown) => flag === '专票'

const toFigure = (text?: string | null) => {
  const digits = toText(text).replace(/[^\d.-]/g, '')
  return digits ? Number(digits) : NaN
}
/** The tax rate in whole percent, from printed amounts such as "1,200.00"; "" if it is unknown. */
export function getTaxRate(tax?: string | null, pretax?: string | null) {
  const rate = Math.round((toFigure(tax) / toFigure(pretax)) * 100)
  return Number.isFinite(rate) ? `${rate}%` : ''
}

/** Removes the currency: "CNY 1,200.00" becomes "1,200.00". */
export const ifXxxToNum = (text?: string | null) => toText(text).replace(/[a-z\s]/gi, '') || '0'

/** A field of the first record in a list. */
export const getValByName = <T, K extends keyof T>(name: K, list?: T[] | null): T[K] | undefined => list?.[0]?.[name]

/** The address of a stored photo. */
export const getImage = (file?: string | null) =>
  file ? settings.invoiceUrl + file.split('/').map(encodeURIComponent).join('/') : ''
