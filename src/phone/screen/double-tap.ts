import { lastAction } from './action'

// Ignores the second tap of a double tap if it would hit something new: a page, sheet or dialog that has opened since, or
// a button that has just sent a change. Two taps on any other button, or on two neighbouring ones, stay two taps. On a row
// that has just moved under the finger, the first tap is ignored, too.
//
// Any other tap reaches its control. If it came before the user can have read what was there, it is `hasty`: it may open
// a page or a sheet, but no change is sent because of it (see `core/requests/checks.ts`).

/** Milliseconds between the taps of a double tap. That is too short to read anything new. */
const quick = 600
/**
 * The same on 返回, which lies in one place on every page: it shall take no more taps than there are pages. It counts from
 * the lifting of the finger, which rests for up to 100 ms.
 */
const quickBack = 180
/** Milliseconds that a finger on its way needs to stop when something comes up under it. */
const reaction = 600
/** Milliseconds until a second look at the same spot: an impatient finger taps on where the next record appears. */
const reading = 1000
/** Taps that follow each other faster are one impatient series; it holds nothing back for longer than `longest`. */
const pause = 700
const longest = 2500
/** Pixels between the two taps of a gloved finger. */
const near = 40

/** Elements that only block taps: the waiting dialog, and the backdrop of a sheet that is closing. */
const covers = '.waiting, .van-overlay[class*="-leave"]'

interface Point {
  x: number
  y: number
}
interface Tap extends Point {
  time: number
  /** It only hit a cover. */
  idle: boolean
  /** It has sent a change, which the second tap of a double tap must not repeat. */
  spent?: boolean
  /** The controls under and around it. One whose text or place has changed counts as new. */
  lay: Map<Element, { text: string | null; place?: Point }>
  /** Number of rows around it: when one is removed, Vue may reuse its element for the next. */
  rows: number
}
let last: Tap | undefined
let pageShownAt = -Infinity
let appearedAt = -Infinity
let followedAt = -Infinity
let rowsMovedAt = -Infinity
/** When a tap came last that was hasty or ignored. */
let hastyAt = -Infinity
/** The current touch, and the tap that it may repeat. */
let touch: (Point & { time: number; repeats?: Tap }) | undefined

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y)
// In a picker the numbers move under the finger, so the whole column counts as the control.
const controlOf = (element: Element) =>
  element.closest('.van-picker-column') ?? element.closest('button, a, label, [role=button], .van-cell, td') ?? element
const rows = 'li, tr, article, [role=group]'
const rowsAround = (element: Element) => element.closest(rows)?.parentElement?.childElementCount ?? 0

/** The element at a point, below any cover. */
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
  return {
    x,
    y,
    time,
    idle,
    rows: rowsAround(tapped),
    lay: lay.set(tapped, { text: tapped.textContent }),
  }
}

function layThere(target: Element, { lay, rows }: Tap) {
  const control = controlOf(target)
  const then = lay.get(control)
  if (then?.text !== control.textContent) return false
  return then.place ? distance(then.place, control.getBoundingClientRect()) < 4 : rowsAround(control) >= rows
}

const entries = ':is(main, footer) :is(textarea, input, button[aria-label^=删除])'
/** What leaving a page could lose: texts, ticks, and photos and files, which have a button to delete them. */
const entriesOf = (page: Element) =>
  [...page.querySelectorAll<HTMLInputElement>(entries)]
    .filter((entry) => !entry.closest('.query-fields'))
    .map(({ value, checked }) => `${value}${checked}`)
    .join()
/** What stood on each page before its first tap, such as the values that a new record starts with. */
const given = new WeakMap<Element, string>()

function begin({ x, y, timeStamp, target }: PointerEvent) {
  const page = (target as Element).closest('.window')
  if (page && !given.has(page)) given.set(page, entriesOf(page))
  touch = { x, y, time: timeStamp, repeats: last && distance(last, { x, y }) <= near ? last : undefined }
}
/** A swipe does not count as a tap. */
function move(event: PointerEvent) {
  if (touch && distance(touch, event) > 16) touch.repeats = undefined
}
function end(event: UIEvent) {
  const { target, type, detail } = event
  // Clicks by the keyboard or a script have a `detail` of 0.
  if (!touch || !(target instanceof Element) || (type === 'click' && !detail)) return
  const { time, repeats: first } = touch
  const isNew = !!first && !layThere(target, first)
  const sinceMoved = target.closest(rows) ? time - rowsMovedAt : Infinity
  const back = target.closest('.header-back')
  const page = back?.closest('.window')
  const limit = page && entriesOf(page) === given.get(page) ? quickBack : quick
  if (sinceMoved < reaction / 2 || ((isNew || first?.spent) && !first!.idle && time - first!.time < limit)) {
    hastyAt = time
    if (import.meta.env.MODE === 'development')
      console.info('Tap ignored, because this has just come up under the finger')
    event.stopImmediatePropagation()
    if (event.cancelable) event.preventDefault()
  } else if (type === 'click') {
    const age = time - Math.max(pageShownAt, appearedAt)
    const series = time - hastyAt < pause && age < longest
    const sudden = Math.min(time - pageShownAt, sinceMoved, isNew ? time - followedAt : Infinity) < reaction
    // On a question it would only close that without effect, and going back changes nothing.
    const safe = back || target.closest('.van-dialog')
    const hasty = !safe && (sudden || (isNew && (age < reading || series)))
    lastAction().hasty = hasty
    if (hasty) hastyAt = time
    else if (!first || !target.closest(covers)) last = note(target, touch, event.timeStamp)
    touch = undefined
  }
}

/**
 * Makes everything on the screen count as new from now on, even if its elements are reused, as by one dialog after
 * another.
 */
export const screenChanged = () =>
  void (last && Object.assign(last, { lay: new Map(), time: performance.now(), idle: false }))
/** To be called when the last tap sends a change. The returned function tells that it has failed. */
export function tapSpent() {
  const tap = last
  if (tap) Object.assign(tap, { spent: true, time: performance.now(), idle: false })
  return () => void (tap && (tap.spent = false))
}

/** To be called when a page shows its record. */
export const pageShown = () => void (pageShownAt = performance.now())
/**
 * To be called when an answer may bring new buttons. They can be read once the phone has drawn them; what `follows` the
 * user's own change, such as the next row of a list that he knows, needs less time.
 */
export function contentAppeared(follows = false) {
  const note = () => void (follows ? (followedAt = performance.now()) : (appearedAt = performance.now()))
  note()
  requestAnimationFrame(() => setTimeout(note))
}
/** To be called when the rows of a list have moved. */
export const rowsMoved = () => void (rowsMovedAt = performance.now())

export function guardDoubleTaps() {
  addEventListener('pointerdown', begin, true)
  addEventListener('pointermove', move, true)
  // Some controls react to `touchend`, and a field opens the keyboard at `mousedown`.
  for (const type of ['touchend', 'mousedown', 'click'] as const) addEventListener(type, end, true)
}
