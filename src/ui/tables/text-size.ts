import { shallowRef, triggerRef } from 'vue'

/**
 * The size of letters in one font size and weight, as this phone draws them with its font and its font size setting.
 */
export interface Type {
  /** Height of a line. */
  line: number
  /** Width of a Chinese letter. */
  wide: number
  letter: (code: number) => number
}

/**
 * Styles that determine the width of a text, both in tables and for measuring. Without kerning, also that of
 * punctuation, widths can be added up.
 */
export const typeStyle = (size: number) =>
  `font-size:${size}px;line-height:18px;font-variant:tabular-nums no-common-ligatures no-contextual;font-kerning:none;text-spacing-trim:space-all`

// Measured in the document, since a canvas ignores `tabular-nums` and the phone's font size setting.
const holder = document.createElement('div')
holder.style.cssText = 'position:fixed;width:0;height:0;contain:strict;visibility:hidden'
const samples = holder.attachShadow({ mode: 'closed' })
const types = shallowRef(new Map<string, Type>())
const sampleWidths = new WeakMap<Element, number>()

const ascii = String.fromCharCode(...Array.from({ length: 95 }, (_, at) => at + 32))
/** Letters measured in advance, since measuring one later makes the browser lay out the page once more. */
const common = `${ascii}·×°±ΦφØ–—…“”‘’℃→≤≥√①②③④⑤ⅠⅡⅢ■□●○国`

// The font size setting can change, or a font can load, while a table is shown.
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
  const sample = write(common)
  const { width, height } = sample.getBoundingClientRect()
  sampleWidths.set(sample, width)
  observer.observe(sample)

  const range = document.createRange()
  const letters: number[] = Array.from({ length: 32 }, () => 0)
  for (let at = 0; at < common.length; at++) {
    range.setStart(sample.firstChild!, at)
    range.setEnd(sample.firstChild!, at + 1)
    letters[common.charCodeAt(at)] = range.getBoundingClientRect().width
  }
  const wide = letters['国'.charCodeAt(0)]!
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
// Measuring for the first time loads the font: this is done early, while the page waits for its rows.
setTimeout(() => [typeOf(13), typeOf(13, true)])

/** Width of a text's longest line, calculated without the browser's layout. */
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

/** Width of the longest number in a text: an amount, a date, a model or a document number. */
export function figureWidth(text: string, type: Type) {
  const figures = text.match(/-?[A-Z]*-?\d+(?:,\d{3})*(?:[.:/-]\d+){0,2}[A-Z%]?/g) ?? []
  return figures.reduce((most, figure) => Math.max(most, widthOf(figure, type)), 0)
}

/** No line starts with a closing sign or ends with an opening one. */
const closing = '、。，．：；！？）】》」』〉〕”’％)],.:;!?%'
const opening = '（【《「『〈〔“‘(['

/** Number of lines of a text, wrapped as browsers do: between Chinese characters, at blanks, and after hyphens. */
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
