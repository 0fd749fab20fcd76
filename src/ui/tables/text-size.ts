import { shallowRef, triggerRef } from 'vue'

/** Letters of one size and weight, as this phone draws them: in its font, as large as its owner has set them. */
export interface Type {
  /** Height of a line. */
  line: number
  /** Width of a Chinese letter. */
  wide: number
  letter: (code: number) => number
}

/** What decides on the size of a text, for a table and for the measuring alike. Unkerned, widths add up. */
export const typeStyle = (size: number) =>
  `font-size:${size}px;line-height:18px;font-variant:tabular-nums no-common-ligatures no-contextual;font-kerning:none`

// Measured in the document: a canvas knows neither figures of equal width nor the phone's setting for letters.
const holder = document.createElement('div')
holder.style.cssText = 'position:fixed;width:0;height:0;contain:strict;visibility:hidden'
const samples = holder.attachShadow({ mode: 'closed' })
const types = shallowRef(new Map<string, Type>())
const sampleWidths = new WeakMap<Element, number>()

// Letters may be set larger, or a font may arrive, while a table stands.
const observer = new ResizeObserver((entries) => {
  const same = ({ target, contentRect }: ResizeObserverEntry) =>
    Math.abs(contentRect.width - sampleWidths.get(target)!) < 0.5
  if (entries.every(same)) return
  forget()
  requestAnimationFrame(() => triggerRef(types))
})
function forget() {
  observer.disconnect()
  samples.replaceChildren()
  types.value.clear()
}

function measure(size: number, bold: boolean): Type {
  const style = `${typeStyle(size)};font-weight:${bold ? 600 : 400};position:absolute;white-space:pre`
  function write(text: string) {
    const sample = document.createElement('div')
    sample.style.cssText = style
    sample.textContent = text
    return samples.appendChild(sample)
  }
  const common = write(String.fromCharCode(...Array.from({ length: 95 }, (_, at) => at + 32)) + '国')
  const { width, height } = common.getBoundingClientRect()
  sampleWidths.set(common, width)
  observer.observe(common)

  const range = document.createRange()
  const letters: number[] = Array.from({ length: 32 }, () => 0)
  for (let at = 0; at < 96; at++) {
    range.setStart(common.firstChild!, at)
    range.setEnd(common.firstChild!, at + 1)
    letters.push(range.getBoundingClientRect().width)
  }
  const wide = letters.pop()!
  const rare = (code: number) => (letters[code] = write(String.fromCharCode(code)).getBoundingClientRect().width)
  return { line: height, wide, letter: (code) => (code >= 0x2e80 ? wide : (letters[code] ?? rare(code))) }
}

export function typeOf(size: number, bold = false) {
  if (!holder.isConnected) {
    forget()
    document.body.append(holder)
  }
  const name = `${size} ${bold}`
  if (!types.value.has(name)) types.value.set(name, measure(size, bold))
  return types.value.get(name)!
}
// The first measuring loads the font: best while the page still waits for its rows.
setTimeout(() => [typeOf(13), typeOf(13, true)])

/** Width of a text's longest line without laying it out. */
export function widthOf(text: string, { letter }: Type) {
  let longest = 0
  let width = 0
  for (let at = 0; at < text.length; at++) {
    const code = text.charCodeAt(at)
    width = code === 10 ? 0 : width + letter(code)
    if (width > longest) longest = width
  }
  return longest
}

/** Width of the longest figure in a text, be it an amount, a date, a model or the number of a document. */
export function figureWidth(text: string, type: Type) {
  const figures = text.match(/-?[A-Z]*-?\d+(?:,\d{3})*(?:[.:/-]\d+){0,2}[A-Z%]?/g) ?? []
  return figures.reduce((most, figure) => Math.max(most, widthOf(figure, type)), 0)
}

/** No line begins with one of these, nor ends with one of those. */
const closing = '、。，．：；！？）】》」』〉〕”’％)],.:;!?%'
const opening = '（【《「『〈〔“‘(['

/**
 * How many lines a text takes, broken as a browser does: between Chinese letters, at blanks, after a hyphen,
 * else in a long word.
 */
export function linesOf(text: string, room: number, type: Type) {
  let lines = 1
  let width = 0
  let word = 0
  let before = 0
  for (let at = 0; at < text.length; at++) {
    const code = text.charCodeAt(at)
    const letter = type.letter(code)
    if (code === 10) {
      lines++
      width = word = before = 0
      continue
    }
    const hyphen = before === 45 && (code > 57 || /\w/.test(text[at - 2] ?? ''))
    const ended = code >= 0x2e80 || before >= 0x2e80 || before === 32 || hyphen
    if (ended && !closing.includes(text[at]!) && !opening.includes(text[at - 1]!)) word = 0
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
