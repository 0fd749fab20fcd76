import { type FunctionalComponent, h } from 'vue'

const date = /\d{4}-\d\d-\d\d/
const measure =
  /\d[\d,.]{0,14} ?(?:[万亿]?元|小时|分钟|公斤|公里|[万亿吨米件台套架个只条张根次天人分%]|(?:kg|mm|[tTm])\b)/
const whole = new RegExp(`(${date.source}|${measure.source})`)

/** A text without line breaks inside a date, or between a number and its unit. */
export const Words: FunctionalComponent<{ text: unknown }> = ({ text }) =>
  String(text ?? '')
    .split(whole)
    .map((part, at) => (at % 2 ? h('span', { class: 'unbroken' }, part) : part))
Words.props = ['text']
