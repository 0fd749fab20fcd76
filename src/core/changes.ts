import { alert, confirm, hideToast, toast } from '@/phone/dialogs'
import { sameUser, within } from '@/phone/owner'
import { type Action, lastAction } from '@/phone/screen/action'
import type { PhoneWindow } from '@/phone/windows'
import { networkFailure, type Request } from './backends'
import { changeEnded, outdatedReason } from './freshness'
import { identify, lostChange, nameOfChange, noteOutcome, repeatQuestion } from './lost-changes'
import type { Reply } from './replies'

// What happens around the request of a change: it is not sent twice by mistake, nor before the user has seen what he
// decides on. After a lost answer the app finds out what it can.

/** Changes that wait for their answer. `stillHis` tells whether the user who sent it is still signed in. */
const pending = new Map<string, { since: number; stillHis: () => boolean }>()
const isIdempotent = (action: string) => /\/(update|edit|del)\w*(\/|$)/i.test(action)
const unsent = (returnMessage = ''): Reply => ({ ok: false, lost: false, unsent: true, returnMessage })

/** Why the user has to look again first. What follows from one tap was decided on one screen, and is checked once. */
const reasons = new WeakMap<Action, string | undefined | Promise<string | undefined>>()
function reasonToLook(window?: PhoneWindow) {
  const action = lastAction()
  if (!reasons.has(action))
    reasons.set(action, action.hasty ? '内容刚刚显示，请核对后再点一次' : outdatedReason(window))
  return reasons.get(action)
}

/** `ask` sends the request; `tell` shows why it has failed. */
type Ask = () => Promise<{ reply: Reply; tell: () => unknown }>
/** Hides the waiting dialog while the user answers. */
type Question = <T>(show: () => Promise<T>) => Promise<T>

export async function sendChange(
  address: URL,
  fields: object,
  { init, options, window }: Request,
  ask: Ask,
  question: Question,
) {
  const key = init.body instanceof FormData ? '' : (options.about ?? `${address} ${init.body}`)
  const before = pending.get(key)
  if (before?.stillHis()) {
    // Double taps are ignored silently. After ten seconds, the user has left the page and come back.
    if (options.failure !== false && performance.now() - before.since > 10_000) toast('上一次提交仍在处理，请稍候')
    return unsent()
  }
  const stillHis = sameUser()
  if (key) pending.set(key, { since: performance.now(), stillHis })
  try {
    if (!options.background) return await guarded()
    const { reply, tell } = await ask()
    tell()
    return reply
  } finally {
    pending.delete(key)
  }

  async function guarded() {
    const { failure = networkFailure, earlier, idempotent = isIdempotent(address.pathname) } = options
    const change = identify(address.pathname, fields, window, options.about)
    const name = nameOfChange(window?.title)

    const reason = await reasonToLook(window)
    toast(reason)
    if (reason) return unsent(reason)
    const lost = idempotent ? undefined : lostChange(change)
    const outcome = lost && (earlier ? await within(window, earlier) : 'unclear')
    if (outcome === 'unclear') {
      if (!(await question(() => confirm(repeatQuestion(lost!), { title: '确认信息' })))) return unsent()
    } else if (outcome) {
      if (outcome.lost) return outcome
      noteOutcome(change, outcome)
      if (lost!.content === change.content || !outcome.ok) return outcome
      const hint = options.about ? '，以当时的内容为准' : '。刚才修改的内容没有提交，如有需要请再次提交'
      await question(() => alert(`上一次提交已经保存${hint}`))
      return options.about ? outcome : unsent()
    }
    // Another tab may have signed in somebody else meanwhile.
    if (!stillHis()) return unsent()

    let { reply, tell } = await ask()
    const found = reply.lost && !reply.unsent && earlier && (await within(window, earlier))
    if (found && found !== 'unclear' && !found.lost) reply = found
    else tell()
    if (reply.unsent) return reply
    // Hides the error message of an earlier attempt.
    if (reply.ok) hideToast(failure)
    changeEnded(reply, window)
    if (!idempotent) noteOutcome(change, reply, name)
    return reply
  }
}
