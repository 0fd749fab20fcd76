import type { Row } from '@/core/backends'
import { font, linesOf, widthOf } from './text-size'

export interface Column<T extends Row = Row> {
  /** One line, or two lines under one another. */
  title: string | [string, string]
  /** A field of the row, or what the cell shows; a line break in it shows as one. */
  value: (keyof T & string) | ((row: T, index: number) => unknown)
  align?: 'left' | 'center' | 'right'
  /** At least so many px wide; without it the column is as wide as its texts ask. */
  width?: number
  /** Stays in view while the others scroll sideways; without one the first column does. */
  pin?: boolean
  /** Never drawn, but there for the merging of the others. */
  hidden?: boolean
  /**
   * Equal cells under one another become one. `equal`: whatever stands beside them.
   * `group`: only while the cell before them and the first cell of their rows are equal too.
   */
  merge?: 'equal' | 'group'
  colour?: (row: T, index: number) => 'good' | 'warn' | 'bad' | 'quiet' | false | undefined
  /** The server may have written markup into the cells; it is shown clean. */
  markup?: boolean
  /** Name of the page's slot that draws the cell: an input, a select, a picture. Give such a column a width. */
  slot?: string
}

export function cellText<T extends Row>({ value }: Column<T>, row: T, index: number) {
  return String((typeof value === 'function' ? value(row, index) : row[value]) ?? '')
}

/** For each row the row where its merged cell begins, and the row after that cell's last. */
export interface Merged {
  from: number[]
  end: number[]
}

function joined(from: number[]): Merged {
  const end = from.map((_, row) => row + 1)
  for (let row = from.length - 2; row >= 0; row--) if (from[row + 1] === from[row]) end[row] = end[row + 1]!
  return { from, end }
}

export function mergeEqual(texts: string[]) {
  const from: number[] = []
  texts.forEach((text, row) => from.push(row && text === texts[row - 1] ? from[row - 1]! : row))
  return joined(from)
}

const bared = new WeakMap<string[], string[]>()
/** Texts as they are compared: without brackets, hyphens and bars. */
function bare(texts: string[]) {
  const known = bared.get(texts) ?? texts.map((text) => text.replace(/[()[\]|-]/g, ''))
  bared.set(texts, known)
  return known
}

/**
 * A value keeps the left and first text of its first cell for the whole table: equal cells beside other
 * texts stand alone. A value that comes back further down starts a cell of its own.
 */
export function mergeGroups(texts: string[], leftTexts: string[] | undefined, firstTexts: string[]) {
  const anchors = new Map<string, { row: number; end: number; left: string; first: string }>()
  const lefts = leftTexts && bare(leftTexts)
  const firsts = bare(firstTexts)
  const from = bare(texts).map((value, row) => {
    const left = lefts?.[row] ?? ''
    const first = firsts[row]!
    const anchor = anchors.get(value)
    if (anchor && left && (left !== anchor.left || first !== anchor.first)) return row
    if (anchor?.end === row) {
      anchor.end++
      return anchor.row
    }
    anchors.set(value, { row, end: row + 1, left, first })
    return row
  })
  return joined(from)
}

/** What of a server's markup is read as text. */
export const plain = (markup: string) => markup.replace(/<br\s*\/?>/gi, '\n').replace(/<[^>]*>/g, '')
/** Whether one of many texts has it. */
const holds = (texts: string[], part: string) => texts.join('').includes(part)

/** How much wider bold letters are. */
const bold = 1.06
const line = 18
/** Room above and below a text, with the line beneath it. */
const spacing = 18
/** Longer texts wrap, so that one long name does not fill the screen; a whole paragraph gets more room. */
const widest = (natural: number, frame: number) => Math.max(168, Math.min(natural / 4, frame * 0.7))

/** Long titles take two lines; a bracket begins the second. */
function titleWidth(title: Column['title']) {
  if (Array.isArray(title)) return Math.max(...title.map(widthOf)) * bold
  const bracket = title.search(/[(（]/)
  if (bracket > 1) return Math.max(widthOf(title.slice(0, bracket)), widthOf(title.slice(bracket))) * bold
  return title.length > 5 ? (widthOf(title) / 2 + font) * bold : widthOf(title) * bold
}

export interface Layout {
  /** Texts by column, then row. */
  texts: string[][]
  merged: (Merged | undefined)[]
  widths: number[]
  /** Where each row begins, and at last where the table ends. */
  tops: number[]
  /** Room left and right of a text. */
  padding: number
  /** The column that stays while the others scroll sideways, or -1. */
  pinned: number
}

const sum = (widths: number[]) => widths.reduce((all, width) => all + width, 0)

/** Widths that suit the texts, and the frame where that is possible without breaking a figure. */
function fit(columns: Column<any>[], texts: string[][], natural: number[], frame: number, scale: number) {
  const visible = columns.filter(({ hidden }) => !hidden).length
  const atLeast = (padding: number) =>
    columns.map(({ title, width = 0 }) => Math.max(titleWidth(title) * scale + 2 * padding, width, 36))
  const asWide = (padding: number, least: number[]) =>
    columns.map(({ hidden }, at) =>
      hidden
        ? 0
        : Math.ceil(Math.max(Math.min(natural[at]! + 2 * padding + 1, widest(natural[at]!, frame)), least[at]!)),
    )
  let padding = 8
  let least = atLeast(padding)
  let widths = asWide(padding, least)
  if (sum(widths) > frame && sum(widths) <= frame + visible * 8) {
    padding = 4
    least = atLeast(padding)
    widths = asWide(padding, least)
  }

  // A table that is only a little too wide fits when its long texts wrap earlier.
  const excess = sum(widths) - frame
  if (excess > 0 && excess < frame / 2) {
    const spare = widths.map((width, at) => {
      const wraps = width && /[\u2e80-\uffff]{6}/.test(texts[at]!.join(' '))
      return wraps ? Math.max(width - Math.max(least[at]!, 96), 0) : 0
    })
    const room = sum(spare)
    if (excess <= room) widths = widths.map((width, at) => width - (spare[at]! * excess) / room)
  }

  const chosen = columns.findIndex(({ pin }) => pin)
  const pin = chosen < 0 ? columns.findIndex(({ hidden }) => !hidden) : chosen
  const pinned = pin >= 0 && sum(widths) > frame * 1.2 && least[pin]! < frame * 0.4 ? pin : -1
  if (pinned >= 0 && widths[pin]! > frame * 0.42) widths[pin] = Math.max(frame * 0.34, least[pin]!)
  const stretch = Math.max(frame / (sum(widths) || 1), 1)
  return { widths: widths.map((width) => width * stretch), padding, pinned }
}

/** Everything about a table that can be known before it is drawn, so that only what is in view needs to be. */
export function layOut<T extends Row>(
  columns: Column<T>[],
  rows: T[],
  frame: number,
  { lowest = 36, type = font, total = [] as unknown[] } = {},
): Layout {
  const scale = type / font
  const texts = columns.map((column) => (column.slot ? [] : rows.map((row, index) => cellText(column, row, index))))
  const merged = columns.map(({ merge }, at) => {
    if (merge === 'equal') return mergeEqual(texts[at]!)
    return merge && mergeGroups(texts[at]!, texts[at - 1], texts[0]!)
  })

  /** What is seen of the texts, for their size. */
  const seen = texts.map((column, at) => (columns[at]!.markup && holds(column, '<') ? column.map(plain) : column))
  const natural = seen.map((column, at) => {
    const longest = column.reduce((most, text) => Math.max(most, widthOf(text)), 0)
    return Math.max(longest, widthOf(String(total[at] ?? '')) * bold) * scale
  })
  const { widths, padding, pinned } = fit(columns, seen, natural, frame, scale)

  const heights = rows.map(() => lowest)
  seen.forEach((column, at) => {
    const room = widths[at]! - 2 * padding - 1
    if (!widths[at] || (natural[at]! <= room && !holds(column, '\n'))) return
    column.forEach((text, row) => {
      const { from, end } = merged[at] ?? {}
      if (from && from[row] !== row) return
      // What a merged cell needs beyond its other rows, its last one gives.
      const last = end ? end[row]! - 1 : row
      const above = sum(heights.slice(row, last))
      heights[last] = Math.max(heights[last]!, linesOf(text, room / scale) * line + spacing - above)
    })
  })
  const tops = [0]
  for (const height of heights) tops.push(tops.at(-1)! + height)
  return { texts, merged, widths, tops, padding, pinned }
}

/** The row or column that covers a place, by where each begins. */
export function at(starts: number[], place: number) {
  let low = 0
  let high = starts.length - 1
  while (low < high) {
    const middle = (low + high + 1) >> 1
    if (starts[middle]! <= place) low = middle
    else high = middle - 1
  }
  return low
}
