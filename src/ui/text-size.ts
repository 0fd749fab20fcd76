/** The size of tables' type, in px. */
export const font = 13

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
export function widthOf(text: string) {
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
export function linesOf(text: string, room: number) {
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
