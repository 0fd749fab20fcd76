import type { Row } from '@/core/backends'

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
const plain = (markup: string) => markup.replace(/<br\s*\/?>/gi, '\n').replace(/<[^>]*>/g, '')
/** Whether one of many texts has it. */
const holds = (texts: string[], part: string) => texts.join('').includes(part)

const font = 13
/** How much wider bold letters are. */
const bold = 1.06
const line = 18
/** Room above and below a text, with the line beneath it. */
const spacing = 18
/** Longer texts wrap, so that one long name does not fill the screen. */
const widest = 168

let letters: number[] | undefined
/** Widths of the letters; all others are as wide as the type is high. */
function measured() {
  if (letters) return letters
  const pen = document.createElement('canvas').getContext('2d')!
  pen.font = `${font}px ${getComputedStyle(document.body).fontFamily}`
  return (letters = Array.from({ length: 127 }, (_, code) => pen.measureText(String.fromCharCode(code)).width))
}
// The first measuring loads the type: best while the page still waits for its rows.
setTimeout(measured)

/** Width of a text's longest line without laying it out. */
function widthOf(text: string) {
  const letters = measured()
  let longest = 0
  let width = 0
  for (let at = 0; at < text.length; at++) {
    const code = text.charCodeAt(at)
    width = code === 10 ? 0 : width + (letters[code] ?? font)
    if (width > longest) longest = width
  }
  return longest
}

/** How many lines a text takes, broken as a browser does: between Chinese letters and at blanks, else in a long word. */
function linesOf(text: string, room: number) {
  const letters = measured()
  let lines = 1
  let width = 0
  let word = 0
  let before = 0
  for (let at = 0; at < text.length; at++) {
    const code = text.charCodeAt(at)
    const letter = letters[code] ?? font
    if (code === 10) {
      lines++
      width = word = before = 0
      continue
    }
    if (code >= 0x2e80 || before >= 0x2e80 || before === 32) word = 0
    width += letter
    word += letter
    if (width > room && code !== 32) {
      lines++
      if (word > room) word = letter
      width = word
    }
    before = code
  }
  return lines
}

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
  const visible = columns.filter(({ hidden }) => !hidden).length
  let padding = 8
  let floors: number[] = []
  let widths: number[] = []
  const sum = () => widths.reduce((all, width) => all + width, 0)
  const measure = () => {
    floors = columns.map(({ title, width = 0 }) => Math.max(titleWidth(title) * scale + 2 * padding, width, 36))
    widths = columns.map(({ hidden }, at) =>
      hidden ? 0 : Math.ceil(Math.max(Math.min(natural[at]! + 2 * padding + 1, widest), floors[at]!)),
    )
  }
  measure()
  if (sum() > frame && sum() <= frame + visible * 8) {
    padding = 4
    measure()
  }
  // A table that is only a little too wide fits when its long texts wrap earlier.
  const excess = sum() - frame
  if (excess > 0 && excess < frame / 2) {
    const spare = widths.map((width, at) => {
      const wraps = !columns[at]!.hidden && /[\u2e80-\uffff]{6}/.test(seen[at]!.join(' '))
      return wraps ? Math.max(width - Math.max(floors[at]!, 96), 0) : 0
    })
    const room = spare.reduce((all, width) => all + width, 0)
    if (excess <= room) widths = widths.map((width, at) => width - (spare[at]! * excess) / room)
  }
  const chosen = columns.findIndex(({ pin }) => pin)
  const pin = chosen < 0 ? columns.findIndex(({ hidden }) => !hidden) : chosen
  const pinned = pin >= 0 && sum() > frame * 1.2 && floors[pin]! < frame * 0.4 ? pin : -1
  if (pinned >= 0 && widths[pin]! > frame * 0.42) widths[pin] = Math.max(frame * 0.34, floors[pin]!)
  const stretch = Math.max(frame / (sum() || 1), 1)
  widths = widths.map((width) => width * stretch)

  const heights = rows.map(() => lowest)
  columns.forEach(({ hidden }, at) => {
    const room = widths[at]! - 2 * padding - 1
    const breaks = holds(seen[at]!, '\n')
    if (hidden || (natural[at]! <= room && !breaks)) return
    seen[at]!.forEach((text, row) => {
      const { from, end } = merged[at] ?? {}
      if (from && from[row] !== row) return
      const last = end ? end[row]! - 1 : row
      let above = 0
      for (let other = row; other < last; other++) above += heights[other]!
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
