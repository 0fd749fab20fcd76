import { type FunctionalComponent, h } from 'vue'

const unit = /[万亿]?元|小时|分钟|公斤|公里|个?[年月日]|[万亿吨米件台套架个只条张根次天人分%]|(?:kg|mm|[tTm])\b/
/** A number, date, size or code: 18,000.00 元, 2026-12-28, 45×2500×90, ZY12000/28/64D. */
const figure = new RegExp(`([A-Za-z\\d]+(?:[-.,:/×*·+][A-Za-z\\d]+)*(?: ?(?:${unit.source}))?)`)
/** A longer one may not fit on a line. */
const isWhole = (part: string) => /\d/.test(part) && part.length <= 18

/** A text without line breaks inside its numbers, sizes and codes, or before a unit. */
export const Words: FunctionalComponent<{ text: unknown }> = ({ text }) =>
  String(text ?? '')
    .split(figure)
    .map((part, at) => (at % 2 && isWhole(part) ? h('span', { class: 'unbroken' }, part) : part))
Words.props = ['text']
