import type { Row } from '@/core/backends'

export interface Column<T extends Row = Row> {
  /** One line, or two lines under one another. */
  title: string | [string, string]
  /** The row's field, or a function that returns the text. */
  value: (keyof T & string) | ((row: T, index: number) => unknown)
  align?: 'left' | 'center' | 'right'
  /** Minimum width in px; by default it follows from the texts. */
  width?: number
  /** Minimum height of its cells in px, for slots: their content cannot be measured in advance. */
  height?: number
  /** Stays in view while the table scrolls sideways; by default the first column does. */
  pin?: boolean
  /** Not shown, but considered when cells are merged. */
  hidden?: boolean
  /**
   * Merges equal cells below one another. With `group`, the cells in the previous and in the first column have to be
   * equal, too.
   */
  merge?: 'equal' | 'group'
  colour?: (row: T, index: number) => 'good' | 'warn' | 'bad' | 'quiet' | false | undefined
  /** The cells can contain HTML from the server, which is sanitised. */
  markup?: boolean
  /** The slot that draws the cells, such as an input. Such a column needs a `width`. */
  slot?: string
}

export function cellText<T extends Row>({ value }: Column<T>, row: T, index: number) {
  return String((typeof value === 'function' ? value(row, index) : row[value]) ?? '')
}

// Firefox knows it from version 125 on.
const words = 'Segmenter' in Intl ? new Intl.Segmenter('zh', { granularity: 'word' }) : undefined
/** The parts of a title that may stand below one another: a long one breaks before a bracket, or between its words. */
export function titleParts(title: Column['title']): string[] {
  if (Array.isArray(title)) return title
  const middle = title.length / 2
  const starts = title.length > 5 && words ? Array.from(words.segment(title), ({ index }) => index).slice(1) : []
  const bracket = title.search(/[(（]/)
  const place = bracket > 1 ? bracket : starts.sort((a, b) => Math.abs(a - middle) - Math.abs(b - middle))[0]
  return place ? [title.slice(0, place), title.slice(place)] : [title]
}

/** For each row, the first row of its merged cell, and the row after the last one. */
interface Merged {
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
/** The texts without brackets, hyphens and bars, which are ignored when comparing. */
function bare(texts: string[]) {
  const known = bared.get(texts) ?? texts.map((text) => text.replace(/[()[\]|-]/g, ''))
  bared.set(texts, known)
  return known
}

/**
 * Merges equal cells if the texts to their left and in the first column are the same as where the value first occurs in
 * the table. A value that occurs again further down starts a new cell.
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

/** Converts HTML from the server to plain text. */
export const plain = (markup: string) => markup.replace(/<br\s*\/?>/gi, '\n').replace(/<[^>]*>/g, '')
