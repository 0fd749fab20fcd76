import { type Action, clock, lastAction } from '@/phone/screen/action'
import type { PhoneWindow } from '@/phone/windows'
import { store } from '@/phone/store'
import type { Reply } from './replies'
import type { Options } from './request'
import { session } from '../session'

// Changes whose answer was lost: the server may have made them, so the user is asked before he sends one again. They
// are stored until he logs out, since he may leave the page or restart the app before he tries again.

/** What tells one change from another. */
interface Identity {
  /** Its effect, if it can exist only once (see `about` in `request.ts`). */
  about?: string
  single?: boolean
  /** The action with what was entered. */
  content: string
  /**
   * The action and the open page with its record: there the user corrects what he has sent, while a new page, or
   * another record on the same page (see `startRecord`), has nothing to do with it.
   */
  page?: string
  /** The rows of a list that the user has tapped for it: other rows have nothing to do with it. */
  rows?: number[]
}
interface LostChange extends Identity {
  name: string
  time: number
  /** The run of the app that still waits for an answer: only if the app is closed before, it is lost. */
  run?: number
  /** It was probably made: the list has changed since. */
  made?: boolean
}
const run = performance.timeOrigin
interface Stored {
  employee: string
  changes: LostChange[]
}
const key = 'lostChanges'
/** After three days, a weekend included, a like change is a new one. */
const lasting = 3 * 24 * 3_600_000
function stored() {
  const isOwn = ({ employee, changes }: Stored) => employee === session.username && Array.isArray(changes)
  return store.read<Stored>(key, isOwn)?.changes.filter(({ time }) => clock() - time < lasting) ?? []
}
const write = (changes: LostChange[]) => store.write(key, { employee: session.username, changes })

/** A number for a text, which may be confidential itself. */
function hashOf(text: string) {
  let hash = 0
  for (let at = 0; at < text.length; at++) hash = (hash * 31 + text.charCodeAt(at)) | 0
  return hash
}
/** A number for what was entered. Photos are left out. */
const contentOf = (fields: object) =>
  hashOf(JSON.stringify(fields, (_, value) => (typeof value === 'string' && value.length > 2000 ? '' : value)))
/** What the open pages are about, if that can change: a number by the window's key. */
const records = new Map<number, number>()
let opened = 0
/**
 * The user starts another record on the same page: from now on, only the same entries repeat what he has sent there. If
 * he comes back to the same `record`, he corrects it.
 */
export const startRecord = (window: PhoneWindow, record: object = { opened: ++opened }) =>
  void records.set(window.key, contentOf(record))
/** What the user has tapped last in a list, as texts, and when (see `Action.since`). */
let tapped: { rows: string[]; since: number } | undefined
export const noteRows = (rows: string[]) => void (tapped = { rows, since: lastAction().since })
const pageKey = ({ key }: PhoneWindow) => ` ${run} ${key} ${records.get(key)}`
export const identify = (
  action: string,
  fields: object,
  window?: PhoneWindow,
  { about, single }: Options = {},
): Identity => ({
  about,
  single,
  content: `${action} ${contentOf(fields)}`,
  page: window && (single ? '' : action) + pageKey(window),
  rows: tapped?.since === lastAction().since ? tapped.rows.map(hashOf) : [],
})
const shareRows = ({ rows: a = [] }: Identity, { rows: b = [] }: Identity) =>
  !a.length || !b.length || a.some((row) => b.includes(row))
function isSame(a: Identity, b: Identity) {
  const onePage = !!a.page && a.page === b.page && shareRows(a, b)
  if (a.about || b.about) return a.about === b.about || (!!a.single && onePage)
  return a.content === b.content || onePage
}

/**
 * What the user calls a change that he has just started: the button, unless it fits any page, and what he has done with
 * it.
 */
export function nameOfChange(title = '') {
  const { button } = lastAction()
  const name = /^(提交.*|保存|同意|完成|确[定认]|继续.*)?$/.test(button) || button.length > 8 ? title : button
  return `${button === '保存' ? '保存' : '提交'}的“${name}”`
}

/** What the user's latest action has sent: a save can consist of several requests. */
let save: { by?: Action; sent: LostChange[] } = { sent: [] }
/**
 * To be called before a change leaves, since the app may be closed before its answer arrives. What the same save has sent
 * before is noted again: the user would have to enter that once more, too.
 */
export function noteSending(change: Identity, name: string) {
  const by = lastAction()
  if (save.by !== by) save = { by, sent: [] }
  save.sent.push({ ...change, name, time: clock(), run })
  const contents = save.sent.map(({ content }) => content)
  write([...stored().filter((one) => one.run !== run || !contents.includes(one.content)), ...save.sent])
}

/**
 * Remembers a change if its answer was lost, and forgets it with the next answer. Pages that find out the outcome by
 * themselves call it, too. One that was probably `made` is remembered all the same.
 */
export function noteOutcome(change: Identity, { ok, lost, unsent }: Partial<Reply>, name = '', made = false) {
  const rest = stored().filter((one) => {
    if (one.run === run) return !ok && one.content !== change.content
    return unsent || (lost ? one.content !== change.content : !isSame(one, change))
  })
  write(made || (lost && !unsent) ? [...rest, { ...change, name, time: clock(), made }] : rest)
}

/**
 * The change whose answer was lost if this one would repeat it. Not within a save or batch, which sends several changes
 * after one tap.
 */
export const lostChange = (change: Identity) =>
  stored().findLast((one) => one.run !== run && isSame(one, change) && one.time < lastAction().time)

/** What to ask the user before he sends it again. */
export function repeatQuestion({ time: ms, name, made }: LostChange) {
  const time = new Date(ms)
  const today = time.toDateString() === new Date().toDateString()
  // Without the library for dates, which the login page would have to load.
  const when = (today ? '' : `${time.getMonth() + 1}月${time.getDate()}日`) + time.toTimeString().slice(0, 5)
  return `${when}${name}${made ? '很可能已经生效' : '没有收到答复，可能已经成功'}。确定再次提交？`
}
