import { reactive } from 'vue'
import { screenChanged } from './screen/double-tap'

// Vant's dialogs load when the start is over (`loadDialogs`) or when the first one is wanted.
const controls = () => import('./screen/dialog-controls')
export const loadDialogs = () => void controls().catch(() => {})

/** How to close what lies over the pages, the newest last. */
export const dismissals: (() => void)[] = []
/** Closes the newest dialog as its first button would; false where none is open. */
export function dismissDialog() {
  const dismiss = dismissals.pop()
  dismiss?.()
  return !!dismiss
}

/** One dialog after the other: a second one never pushes the first away unread. */
let last: Promise<unknown> = Promise.resolve()
type Show<T> = (c: Awaited<ReturnType<typeof controls>>) => Promise<T>
function inTurn<T>(show: Show<T>): Promise<T> {
  const turn = last.then(controls).then((c) => {
    screenChanged()
    return show(c)
  })
  last = turn.catch(() => {})
  return turn
}

/** The questions that wait for their answer. */
const asked = new Set<string>()
/** Asks once, however fast one taps: the same question a second time counts as dismissed. */
async function question<T>(words: unknown[], dismissed: T, show: Show<T>) {
  const key = JSON.stringify(words)
  if (asked.has(key)) return dismissed
  asked.add(key)
  newestAlert = undefined
  return inTurn(show).finally(() => asked.delete(key))
}

/** The alert at the end of the line, as long as it is not dismissed. */
let newestAlert: { title: string; texts: Set<string>; dismissed: Promise<void> } | undefined

/** Takes away whatever dialog or toast is showing, unanswered. */
export async function closeDialogs() {
  last = Promise.resolve()
  dismissals.length = 0
  asked.clear()
  newestAlert = undefined
  ;(await controls()).closeAll()
}

export function toast(text: unknown, { long = false } = {}) {
  if (text) void controls().then((c) => c.toast(String(text), long))
}

/**
 * Shows a message; pages go on at once, or await it to act when it is dismissed. Several at once become one.
 * The lines of a `list` begin at the left.
 */
export async function alert(text: unknown, { title = '提示', button = '确定', list = false } = {}): Promise<void> {
  if (newestAlert?.title !== title) {
    const texts = reactive(new Set<string>())
    const dismissed = inTurn((c) => c.alert(() => [...texts].join('\n'), title, button, list)).finally(() => {
      if (newestAlert?.texts === texts) newestAlert = undefined
    })
    newestAlert = { title, texts, dismissed }
  }
  newestAlert.texts.add(String(text ?? ''))
  return newestAlert.dismissed
}

/** The login pages show their failures so. */
export const errorAlert = (text: unknown) => alert(text, { title: '错误', button: 'OK' })

/** True when the second button was tapped; dismissing is the first. */
export const confirm = (text: string, { title = '提示', buttons = ['取消', '确定'] } = {}): Promise<boolean> =>
  question([title, text, buttons], false, (c) => c.confirm(text, title, buttons))

/** The text typed, or undefined when the first button was tapped. */
export const prompt = (
  text: string,
  { title = '提示', placeholder = '', buttons = ['取消', '确定'], value = '' } = {},
): Promise<string | undefined> =>
  question([title, text, placeholder], undefined, (c) => c.prompt(text, { title, placeholder, buttons, value }))

/** The position of the choice tapped, or -1. */
export const actionSheet = (choices: string[], { title = '', cancel = '取消' } = {}): Promise<number> =>
  question([title, choices], -1, (c) => c.actionSheet(choices, title, cancel))

/** Shows pictures full-screen, with swipe and zoom; with `save` a button hands it the one on show. */
export const previewPictures = (pictures: string[], start = 0, save?: (picture: string) => unknown) =>
  void controls().then((c) => c.preview(pictures, start, save))
