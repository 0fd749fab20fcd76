import type { Row } from '@/core/backends'

export interface Column<T extends Row = Row> {
  /** One line, or two lines under one another. */
  title: string | [string, string]
  /** A field of the row, or what the cell shows; a line break in it shows as one. */
  value: (keyof T & string) | ((row: T, index: number) => unknown)
  align?: 'left' | 'center' | 'right'
  /** At least so many px wide; without it the column is as wide as its texts ask. */
  width?: number
  /** Its cells need so many px, with their margins: for a slot, whose content cannot be measured before it is drawn. */
  height?: number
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
