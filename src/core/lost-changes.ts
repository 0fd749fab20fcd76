import { store } from '@/phone/store'
import { now, userActedSince } from './freshness'
import type { Reply } from './replies'
import { session } from './session'

// Changes whose answer was lost: the server may have made them, so the user is asked before he sends one again. They
// are stored until he logs out, since he may leave the page or restart the app before he tries again.

interface LostChange {
  name: string
  time: number
}
interface Stored {
  employee: string
  changes: Record<string, LostChange>
}
const key = 'lostChanges'
const stored = () =>
  store.read<Stored>(key, ({ employee, changes }) => employee === session.username && changes) ?? {
    employee: session.username,
    changes: {},
  }
/** The lost change of each open page and action. There the user corrects what he has sent; on a new page he enters another. */
const lostOn = new Map<string, string>()
/** When their answers were lost, as counted in `freshness.ts`; empty after a restart of the app. */
const lostAt = new Map<string, number>()

/** The button that the user has tapped last on a page; those of dialogs only confirm it. */
let button = ''
addEventListener(
  'click',
  ({ target }) => {
    if (!(target instanceof Element && target.closest('.window'))) return
    button = target.closest('.van-button')?.textContent.trim() ?? ''
  },
  true,
)
/** What the user calls a change that he has just started: its button, or the page if that says only 提交. */
export const nameOfChange = (title = '') => (/^(提交|保存|同意|完成|确[定认])?$/.test(button) ? title : button)

/** A text that is the same for the same entries, without their photos. */
export function contentOf(fields: object) {
  const text = JSON.stringify(fields, (_, value) => (typeof value === 'string' && value.length > 2000 ? '' : value))
  let hash = 0
  for (let at = 0; at < text.length; at++) hash = (hash * 31 + text.charCodeAt(at)) | 0
  return String(hash)
}

/**
 * Remembers a change if its answer was lost, and forgets it with the next answer. Pages that find out the outcome by
 * themselves call it, too.
 */
export function noteOutcome(change: string, { lost }: Pick<Reply, 'lost'>, name = '', page = change) {
  const all = stored()
  const corrected = lostOn.get(page) ?? change
  if (!lost && !all.changes[corrected]) return
  delete all.changes[corrected]
  lostOn.delete(page)
  if (lost) {
    all.changes[change] = { name, time: Date.now() }
    lostOn.set(page, change)
  }
  store.write(key, all)
  lostAt.set(change, now())
}

/** What to ask the user before he sends a change again whose answer was lost. */
export function repeatQuestion(change: string, page = change) {
  const { changes } = stored()
  const earlier = changes[change] ?? changes[lostOn.get(page) ?? '']
  // No question within a save or batch, which sends several changes after one tap.
  if (!earlier || !userActedSince(lostAt.get(changes[change] ? change : lostOn.get(page)!) ?? 0)) return
  const time = new Date(earlier.time)
  const today = time.toDateString() === new Date().toDateString()
  // Without the library for dates, which the login page would have to load.
  const when = (today ? '' : `${time.getMonth() + 1}月${time.getDate()}日`) + time.toTimeString().slice(0, 5)
  return `${when}提交的“${earlier.name}”没有收到答复，可能已经成功。确定再次提交？`
}
