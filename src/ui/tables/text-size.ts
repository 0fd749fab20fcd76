/** The size of tables' type, in px. */
export const font = 13

let pen: CanvasRenderingContext2D | undefined
const letters: number[] = []
function measure(code: number) {
  if (!pen) {
    pen = document.createElement('canvas').getContext('2d')!
    pen.font = `${font}px ${getComputedStyle(document.body).fontFamily}`
  }
  return (letters[code] = pen.measureText(String.fromCharCode(code)).width)
}
/** Chinese letters are as wide as the type is high. */
const letterWidth = (code: number) => (code >= 0x2e80 ? font : (letters[code] ?? measure(code)))
// The first measuring loads the type: best while the page still waits for its rows.
setTimeout(() => {
  for (let code = 32; code < 127; code++) measure(code)
})

/** Width of a text's longest line without laying it out. */
export function widthOf(text: string) {
  let longest = 0
  let width = 0
  for (let at = 0; at < text.length; at++) {
    const code = text.charCodeAt(at)
    width = code === 10 ? 0 : width + letterWidth(code)
    if (width > longest) longest = width
  }
  return longest
}

/** No line begins with one of these, nor ends with one of those. */
const closing = '、。，．：；！？）】》」』〉〕”’％)],.:;!?%'
const opening = '（【《「『〈〔“‘(['

/**
 * How many lines a text takes, broken as a browser does: between Chinese letters, at blanks, after a hyphen or slash,
 * else in a long word.
 */
export function linesOf(text: string, room: number) {
  let lines = 1
  let width = 0
  let word = 0
  let before = 0
  for (let at = 0; at < text.length; at++) {
    const code = text.charCodeAt(at)
    const letter = letterWidth(code)
    if (code === 10) {
      lines++
      width = word = before = 0
      continue
    }
    const ended = code >= 0x2e80 || before >= 0x2e80 || before === 32 || ('-/'.includes(text[at - 1]!) && code > 57)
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
