import type { Row } from '@/core/backends'
import { cellText, type Column, mergeEqual, mergeGroups, plain, titleParts } from './table'
import { figureWidth, linesOf, typeOf, widthOf } from './text-size'

/** Vertical padding and border of a cell. */
const spacing = 18
/** Height reserved for a picture in a cell, so that nothing moves when it has loaded. */
export const pictureHeight = 72
/** Number of cells that are measured before the table is drawn, and in each step after that. */
const portion = 1000
/** A table with no more cells than this is drawn completely. */
const few = 600

const sum = (widths: number[]) => widths.reduce((all, width) => all + width, 0)
const most = (texts: string[], size: (text: string) => number) =>
  texts.reduce((largest, text) => Math.max(largest, size(text)), 0)

/** The text of HTML, with its line breaks. */
const readable = (markup: string) =>
  plain(markup.replace(/\s*\n\s*/g, ' ').replace(/(\s*<\/?(p|div|li|[ou]l|tr|table|h\d)\b[^>]*>\s*)+/gi, '\n'))
    .replace(/&#?\w+;/g, '&')
    .trim()

/**
 * Rows for a sample: the first screen, the last row with its sums, and others at irregular steps, since data is
 * periodic.
 */
function sampleOf(count: number, size: number) {
  if (count <= size + 20) return Array.from({ length: count }, (_, index) => index)
  const spread = Array.from({ length: size }, (_, at) => Math.floor(((at * 0.618034) % 1) * count))
  return [...Array.from({ length: 20 }, (_, index) => index), ...spread, count - 1]
}

/** The width that a column needs, without padding. */
interface Need {
  /** Width of its longest text on one line. */
  natural: number
  /** Width of its title and of its longest number, which are never wrapped. */
  least: number
  /** It contains texts that can be wrapped. */
  wraps: boolean
}

/** Column widths that fit the texts and, if no number has to be wrapped for it, also the frame. */
function fit(columns: Column<any>[], needs: Need[], frame: number, letter: number) {
  /** Maximum width of a column: longer texts are wrapped, so that one long name does not fill the screen. */
  const widest = (natural: number) => Math.max(Math.min(letter * 13, frame * 0.6), Math.min(natural / 4, frame * 0.7))
  function spaced(padding: number) {
    const around = 2 * padding + 2
    const least = columns.map(({ width = 0 }, at) => Math.ceil(Math.max(needs[at]!.least + around, width, 36)))
    const widths = needs.map(({ natural }, at) =>
      columns[at]!.hidden ? 0 : Math.ceil(Math.max(Math.min(natural + around, widest(natural)), least[at]!)),
    )
    return { padding, least, widths }
  }
  const roomy = spaced(8)
  const tight = spaced(4)
  const chosen = sum(roomy.widths) > frame && sum(tight.widths) <= frame ? tight : roomy
  const { padding, least } = chosen
  let { widths } = chosen

  // If the table is only a little too wide, its long texts are wrapped earlier.
  const excess = sum(widths) - frame
  const narrowest = least.map((width) => Math.max(width, letter * 6 + 18))
  if (excess > 0 && excess < frame / 2) {
    const spare = widths.map((width, at) => (needs[at]!.wraps ? Math.max(width - narrowest[at]!, 0) : 0))
    const room = sum(spare)
    if (excess <= room) widths = widths.map((width, at) => width - (spare[at]! * excess) / room)
  }

  const marked = columns.findIndex(({ pin }) => pin)
  const pin = marked < 0 ? columns.findIndex(({ hidden }) => !hidden) : marked
  const pinned = pin >= 0 && sum(widths) > frame * 1.2 && least[pin]! < frame * 0.42 ? pin : -1
  if (pinned >= 0 && widths[pin]! > frame * 0.42) widths[pin] = Math.max(Math.floor(frame * 0.34), least[pin]!)
  // The first column that does not fit is in view as a whole if its long texts can be wrapped for it.
  let rest = frame - 16
  const cut = widths.findIndex((width) => (rest -= width) < 0)
  if (sum(widths) > frame + 1 && needs[cut]!.wraps && widths[cut]! + rest >= narrowest[cut]!) widths[cut]! += rest
  const stretch = Math.max(frame / (sum(widths) || 1), 1)
  return { widths: widths.map((width) => width * stretch), padding, pinned }
}

interface Options {
  /** Minimum height of a row. */
  lowest: number
  /** Font size. */
  size: number
  /** Some rows may be drawn bold. */
  strong: boolean
  total?: unknown[]
}

/**
 * Calculates the sizes of all cells before the table is drawn, so that only those in view need to be. In a long table,
 * the column widths come from a sample, and the rows are measured from the top down as far as needed: the position of
 * the rows in view is always exact.
 */
export function layOut<T extends Row>(columns: Column<T>[], rows: T[], frame: number, options: Options) {
  const { lowest, size, strong, total = [] } = options
  const type = typeOf(size, strong)
  const bold = typeOf(size, true)
  const count = rows.length
  const small = count * columns.length <= few
  const step = Math.ceil(portion / (columns.length || 1))

  const whole: string[][] = []
  const textsOf = (at: number) => (whole[at] ??= rows.map((row, index) => cellText(columns[at]!, row, index)))
  const merged = columns.map(({ merge }, at) => {
    if (merge === 'equal') return mergeEqual(textsOf(at))
    return merge && mergeGroups(textsOf(at), at ? textsOf(at - 1) : undefined, textsOf(0))
  })

  const isMarkup = (column: Column<T>, text: string) => column.markup && /[<&]/.test(text)
  const sample = sampleOf(count, step)
  const needs = columns.map((column, at): Need => {
    const written = column.slot || column.hidden ? [] : sample.map((index) => cellText(column, rows[index]!, index))
    const texts = [...new Set(written)].map((text) => (isMarkup(column, text) ? readable(text) : text))
    const picture = column.markup && written.some((text) => /<img/i.test(text)) ? pictureHeight : 0
    const summed = String(total[at] ?? '')
    const figure = Math.max(
      most(texts, (text) => figureWidth(text, type)),
      figureWidth(summed, bold),
    )
    return {
      natural: Math.max(
        most(texts, (text) => widthOf(text, type)),
        widthOf(summed, bold),
      ),
      least: Math.max(
        most(titleParts(column.title), (text) => widthOf(text, bold)),
        Math.min(figure, frame),
        picture,
      ),
      // Also where figures stand between the words.
      wraps: texts.some((text) => /([\u2e80-\uffff][^\u2e80-\uffff]*){6}/.test(text)),
    }
  })
  const { widths, padding, pinned } = fit(columns, needs, frame, type.wide)

  const least = Math.max(lowest, Math.ceil(type.line) + spacing, ...columns.map(({ height = 0 }) => height))
  /** The heights of the rows measured so far. */
  const heights: number[] = []
  /** The top of each measured row, and the bottom of the last. */
  const tops = [0]

  function cellHeight(at: number, index: number) {
    const column = columns[at]!
    let text = cellText(column, rows[index]!, index)
    let pictures = 0
    if (isMarkup(column, text)) {
      pictures = text.match(/<img/gi)?.length ?? 0
      text = readable(text)
    }
    const around = 2 * padding + 1
    let lines = text ? 1 : 0
    if (widthOf(text, type) > widths[at]! - around || text.includes('\n')) {
      // The number can be longer than all in the sample.
      widths[at] = Math.max(widths[at]!, Math.ceil(Math.min(figureWidth(text, type), frame) + around + 1))
      lines = linesOf(text, widths[at]! - around, type)
    }
    return Math.ceil(lines * type.line) + pictures * pictureHeight + spacing
  }
  function measureRow(index: number) {
    let height = least
    for (let at = 0; at < columns.length; at++) {
      if (columns[at]!.hidden || columns[at]!.slot) continue
      // The last row of a merged cell is made high enough for its text.
      if (merged[at] && merged[at]!.end[index] !== index + 1) continue
      const from = merged[at]?.from[index] ?? index
      height = Math.max(height, cellHeight(at, from) - (tops[index]! - tops[from]!))
    }
    heights.push(height)
    tops.push(tops[index]! + height)
  }
  /** Measures all rows above `end`. */
  function measure(end: number) {
    while (heights.length < Math.min(end, count)) measureRow(heights.length)
  }
  measure(count <= step ? count : 1)

  return {
    columns,
    rows,
    count,
    /** The table is small enough to be drawn completely. */
    small,
    merged,
    /** Horizontal padding of the cells. */
    padding,
    /** The column that stays in view while the others scroll sideways, or -1. */
    pinned,
    widths,
    heights,
    measure,
    /** Measures some more rows; false if all are measured. */
    proceed() {
      if (heights.length === count) return false
      measure(heights.length + step)
      return true
    },
    /** The top of a row; an estimate if it is not measured yet. */
    topOf(index: number) {
      const known = heights.length
      return tops[index] ?? Math.round((tops[known]! / known) * index)
    },
    /** The row at a vertical position. */
    rowAt(place: number) {
      while (heights.length < count && tops.at(-1)! <= place) measureRow(heights.length)
      return Math.max(Math.min(at(tops, place), count - 1), 0)
    },
    /** Corrects the height of a row after it was drawn, and returns by how much the rows below move. */
    correct(index: number, height: number) {
      const more = height - (tops[index + 1]! - tops[index]!)
      if (!(Math.abs(more) > 0.1)) return 0
      // The height is kept, also when the cell that caused it scrolls out of view sideways.
      if (!small) heights[index] = height
      for (let below = index + 1; below < tops.length; below++) tops[below]! += more
      return more
    },
  }
}
export type Layout<T extends Row = any> = ReturnType<typeof layOut<T>>

/** Binary search: the last index whose start is not after `place`. */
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
