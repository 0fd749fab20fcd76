// The second tap of a double tap reaches only what lay there at the first: not a page, sheet or dialog that has come up
// since, nor a row that has slid under the finger. Two taps on one "+", or on two keys side by side, stay two taps.

/** Milliseconds from one tap to the next touch; nobody has read what is new in that time. */
const quick = 600
/** Before a button that decides, an impatient third and fourth tap count too, for so many milliseconds from the first. */
const series = 1500
/** Pixels by which a gloved finger misses its own first tap. */
const near = 40

/** What takes taps while it does nothing with them: the waiting cover, and the shade of a sheet that is closing. */
const covers = '.waiting, .van-overlay[class*="-leave"]'
/** Buttons that only ask or lead on. Any other may decide something. */
const harmless = /^(查看|详情|查询|搜索|刷新|重置|取消|[上下]一[步页])$/

interface Point {
  x: number
  y: number
}
interface Tap extends Point {
  time: number
  /** When the last tap came after it that hit nothing. */
  again?: number
  /** It has hit nothing itself. */
  idle: boolean
  /** What lay under and around it. A control that reads otherwise or stands elsewhere is no longer the same. */
  lay: Map<Element, { text: string | null; place?: Point }>
  /** Rows that are drawn by their place keep their elements when one of them goes. */
  rows: number
}
let last: Tap | undefined
/** The touch under way, with the tap that it repeats. */
let touch: (Point & { time: number; mouse: boolean; repeats?: Tap }) | undefined

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y)
// The numbers of a wheel move under the finger: the wheel is the control.
const controlOf = (element: Element) =>
  element.closest('.van-picker-column') ?? element.closest('button, a, label, [role=button], .van-cell, td') ?? element
const decides = (control: Element) =>
  control.matches('.van-button') && !harmless.test(control.textContent.replace(/\s/g, ''))
const rowsAround = (element: Element) =>
  element.closest('li, tr, article, [role=group]')?.parentElement?.childElementCount ?? 0

/** What a cover hides counts as there. */
const under = (x: number, y: number) => document.elementsFromPoint(x, y).find((found) => !found.closest(covers))

function note(target: Element, { x, y }: Point, time: number): Tap {
  const lay: Tap['lay'] = new Map()
  for (let step = 0; step < 12; step++) {
    const [reach, angle] = [step % 3 ? near : near / 2, (step * Math.PI) / 6]
    const found = under(x + reach * Math.cos(angle), y + reach * Math.sin(angle))
    const control = found && controlOf(found)
    if (control && !lay.has(control))
      lay.set(control, { text: control.textContent, place: control.getBoundingClientRect() })
  }
  const tapped = controlOf(target)
  const idle = !!target.closest(covers)
  return { x, y, time, idle, rows: rowsAround(tapped), lay: lay.set(tapped, { text: tapped.textContent }) }
}

function layThere(target: Element, { lay, rows }: Tap) {
  const control = controlOf(target)
  const then = lay.get(control)
  if (then?.text !== control.textContent) return false
  return then.place ? distance(then.place, control.getBoundingClientRect()) < 4 : rowsAround(control) >= rows
}

function begin({ x, y, pointerType, timeStamp }: PointerEvent) {
  const soon = last && timeStamp - (last.again ?? last.time) < quick && timeStamp - last.time < series
  const repeats = soon && distance(last!, { x, y }) <= near ? last : undefined
  touch = { x, y, time: timeStamp, mouse: pointerType === 'mouse', repeats }
}
/** A swipe is no tap. */
function move(event: PointerEvent) {
  if (touch && distance(touch, event) > 16) touch.repeats = undefined
}
function end(event: UIEvent) {
  const { target, type, detail } = event
  // Clicks by a key or by a script count no presses.
  if (!touch || !(target instanceof Element) || (type === 'click' && !detail)) return
  // What is a double click the mouse's own system knows best.
  const first = touch.mouse && detail < 2 ? undefined : touch.repeats
  const counts = first && (decides(controlOf(target)) || (!first.idle && touch.time - first.time < quick))
  if (counts && !layThere(target, first)) {
    first.again = event.timeStamp
    event.stopImmediatePropagation()
    if (event.cancelable) event.preventDefault()
  } else if (type === 'click') {
    if (first && target.closest(covers)) first.again = event.timeStamp
    else last = note(target, touch, event.timeStamp)
    touch = undefined
  }
}

/** What is on the screen now counts as new, even where it is drawn with the same elements: one dialog after another. */
export const screenChanged = () => last?.lay.clear()

export function guardDoubleTaps() {
  addEventListener('pointerdown', begin, true)
  addEventListener('pointermove', move, true)
  // Some controls act when the finger lifts, and a field takes the keyboard before the click.
  for (const type of ['touchend', 'mousedown', 'click'] as const) addEventListener(type, end, true)
}
