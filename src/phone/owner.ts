import { hasInjectionContext, inject, shallowReactive, watch } from 'vue'
import { topWindow, windowKey } from './stack'
import type { PhoneWindow } from './windows'

// What a page starts ends with it, and no page has to say so. The window that the running code works for is
//   1. the one that `within` names: events and timers,
//   2. the one whose page is being set up or mounted,
//   3. the one whose answer has just arrived, for the code behind its `await`,
//   4. otherwise the one on top, where the user taps.

let named: { window?: PhoneWindow } | undefined
let answered:
  | {
      window?: PhoneWindow
      /** The window had closed before the answer came. */
      late: boolean
      change: boolean
      /** The answer is a change's, or that of a read which followed one. */
      saving: boolean
      /** Which user has asked. */
      user: number
    }
  | undefined
let user = 0

/** Runs something for a window that need not be on top. */
export function within<T>(window: PhoneWindow | undefined, run: () => T) {
  const before = named
  named = { window }
  try {
    return run()
  } finally {
    named = before
  }
}
/** Runs what concerns the whole app: it goes on whichever window closes. */
export const forApp = <T>(run: () => T) => within(undefined, run)

/** Ends when the chains of promises that are running have come to rest, and before any tap, timer or other answer. */
async function rest() {
  for (let step = 0; step < 100; step++) await undefined
}

/** The running code follows an answer that came after its window had closed: it opens nothing. */
export const tooLate = () => !named && !!answered?.late
/** Nor does it say anything, unless it is about a change. */
export const silenced = () => tooLate() && !answered!.change

/** Another user, or nobody, has the phone from now on. */
export const userChanged = () => void user++
/** The running code goes on with a save of the user before: its next step would be sent in the wrong name. */
export const disowned = () => tooLate() && answered!.user !== user

/** The window that what starts now belongs to. */
export function findOwner() {
  const drawn = hasInjectionContext() ? inject(windowKey, undefined) : undefined
  const sure = named ?? (drawn && !drawn.closed ? { window: drawn } : undefined)
  const guessed = !sure && !tooLate()
  const owner = shallowReactive({ window: (sure ?? answered ?? { window: topWindow() }).window })
  const settled = rest().then(() => {
    // An editor that closes in the same breath has started it for the page beneath, such as a list's reload.
    if (guessed && owner.window?.closed) owner.window = topWindow()
  })
  return { owner, settled, saving: !sure && !!answered?.saving }
}

/**
 * Runs a request for its window. A read is called off when the window closes, and then throws. A change goes on, and
 * so does a read that follows it: the next step of the same save may need its answer. No step follows for another user.
 */
export async function forWindow<T>(change: boolean, request: (calledOff: AbortSignal) => Promise<T>) {
  const { owner, settled, saving: follows } = findOwner()
  const saving = change || follows
  const off = new AbortController()
  const asker = tooLate() ? answered!.user : user
  if (disowned() || (!saving && tooLate())) off.abort()
  const watching = settled.then(() =>
    watch(
      () => owner.window?.closed,
      (closed) => closed && !saving && off.abort(),
      { immediate: true, flush: 'sync' },
    ),
  )
  try {
    const answer = await request(off.signal)
    off.signal.throwIfAborted()
    return answer
  } finally {
    ;(await watching)()
    const late = !!owner.window?.closed
    // Apart from the code that has closed the window, which may well go on to say or open something.
    if (late) await new Promise((apart) => setTimeout(apart))
    const own = (answered = { window: owner.window, late, change, saving, user: asker })
    void rest().then(() => answered === own && (answered = undefined))
  }
}
