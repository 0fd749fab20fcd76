import { alert, confirm, correct, hideToast, toast } from '@/phone/dialogs'
import { sameUser, within } from '@/phone/owner'
import { type Action, lastAction } from '@/phone/screen/action'
import type { PhoneWindow } from '@/phone/windows'
import { type Guarded, provideChecks, unsent } from './changes'
import { changeEnded, lookAgain, outdatedReason } from './freshness'
import { made } from './replies'
import { networkFailure, perhapsMade } from './request'
import { identify, lostChange, nameOfChange, noteOutcome, noteSending, repeatQuestion } from './lost-changes'

// What happens around the request of a change that the user has asked for: it is not sent twice by mistake, nor before he
// has seen what he decides on. After a lost answer the app finds out what it can.

const isIdempotent = (action: string) => /\/(update|edit|del)\w*(\/|$)/i.test(action)

/** Why the user has to look again first. What follows from one tap was decided on one screen, and is checked once. */
const reasons = new WeakMap<Action, string | undefined | Promise<string | undefined>>()
function reasonToLook(window?: PhoneWindow) {
  const action = lastAction()
  if (!reasons.has(action))
    reasons.set(action, action.hasty ? '内容刚刚显示，请核对后再点一次' : outdatedReason(window))
  return reasons.get(action)
}

async function sendChecked({ address, fields, request: { options, window }, ask, question }: Guarded) {
  const stillHis = sameUser()
  const { failure = networkFailure, earlier, idempotent = isIdempotent(address.pathname) } = options
  const change = identify(address.pathname, fields, window, options)
  const name = nameOfChange(window?.title)
  async function lookUp() {
    try {
      return earlier ? await within(window, earlier) : 'unclear'
    } catch (error) {
      // The page could not read the answer.
      reportError(error)
      return 'unclear'
    }
  }

  /** With a dialog: he is about to tap again, and there may be another row in that place now. */
  function tellFound(found: Awaited<ReturnType<typeof lookAgain>>) {
    if (found) hideToast(failure)
    // A page that tells the failures itself needs no other message.
    if (!failure) return
    if (found === 'made') void alert(perhapsMade)
    if (found === 'changed') void alert('没有收到答复，列表已更新，请核对后再操作')
  }

  const reason = await reasonToLook(window)
  toast(reason)
  if (reason) return unsent(`he has to look again: ${reason}`, reason)
  const lost = idempotent ? undefined : lostChange(change)
  const outcome = lost && (await lookUp())
  if (outcome === 'unclear') {
    if (!(await question(() => confirm(repeatQuestion(lost!), { title: '确认信息' }))))
      return unsent('the user does not want to repeat it')
  } else if (outcome) {
    if (outcome.lost) return outcome
    noteOutcome(change, outcome)
    if (lost!.content !== change.content && outcome.ok)
      await question(() => alert('上一次提交已经保存，以当时的内容为准'))
    return outcome
  }
  // Another tab may have signed in somebody else meanwhile.
  if (!stillHis()) return unsent('somebody else has signed in')

  noteSending(change, name)
  let { reply, tell } = await ask()
  const isLost = reply.lost && !reply.unsent
  if (isLost) {
    const found = await lookUp()
    if (found && found !== 'unclear' && !found.lost) reply = found
    else {
      changeEnded(reply, window)
      const looked = lookAgain(window)
      // On a dead line he has waited long enough.
      const seen = await Promise.race([looked, new Promise((late) => setTimeout(late, 3000))])
      if (seen === 'made') {
        reply = made
        // The page takes it for a success.
        if (failure) correct(perhapsMade)
      } else {
        if (!seen) tell()
        void looked.then(tellFound)
      }
    }
  } else tell()
  // What follows concerns the pages of whoever has sent it.
  if (!stillHis()) return reply
  // What can exist only once is not repeated without a question: he may not have noticed that it was made.
  noteOutcome(change, reply, name, reply === made && !!options.about)
  if (reply.unsent) return reply
  // Hides the error message of an earlier attempt.
  if (reply.ok) hideToast(failure)
  if (reply.ok || !isLost) changeEnded(reply, window)
  return reply
}
provideChecks(sendChecked)
