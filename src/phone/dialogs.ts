import { reactive } from 'vue'
import { currentWindow } from './owner'
import { dismissals } from './screen/dismissals'
import { type PhoneWindow, topWindow } from './screen/stack'

type Controls = typeof import('./screen/dialog-controls')
/** The browser's own dialogs, if ours do not load: no message may get lost on a bad network. */
const plain: Controls = {
  toast: (text) => window.alert(text),
  endToast() {},
  alert: async (text) => window.alert(text()),
  confirm: async (text) => window.confirm(text),
  prompt: async (text, { placeholder, value }) => window.prompt(text || placeholder, value) ?? undefined,
  actionSheet: async (choices) => choices.findIndex((choice) => window.confirm(choice)),
  preview() {},
  closeAll() {},
}
// Vant's dialogs are loaded after the start (`loadDialogs`), or when the first one is shown.
const controls = () => import('./screen/dialog-controls').catch(() => plain)
export const loadDialogs = () => void controls()

/** Questions that are open or queued. */
const open = new Set<string>()
/**
 * A question belongs to the page that asks it. Asked again before it was answered (a double tap), it counts as
 * dismissed.
 */
async function question<T>(words: unknown[], dismissed: T, show: (c: Controls, owner?: PhoneWindow) => Promise<T>) {
  const owner = currentWindow()
  const key = JSON.stringify([owner?.key, words])
  if (open.has(key)) return dismissed
  open.add(key)
  newestAlert = undefined
  return controls()
    .then((c) => show(c, owner))
    .finally(() => open.delete(key))
}

/** The last alert in the queue, until it is dismissed. */
let newestAlert: { title: string; over?: PhoneWindow; texts: Set<string>; dismissed: Promise<void> } | undefined

/** Closes all dialogs and toasts without an answer. */
export async function closeDialogs() {
  dismissals.length = 0
  open.clear()
  newestAlert = undefined
  ;(await controls()).closeAll()
}

let correction: string | undefined
/** Says this instead of what the page is about to say, as a toast or an alert; if it says nothing, as a toast. */
export function correct(text: string) {
  correction = text
  setTimeout(() => toast(correction))
}
function corrected(text: unknown) {
  const said = correction ?? text
  correction = undefined
  return said
}

let toasted: unknown
export function toast(text: unknown, { long = false } = {}) {
  if (!text) return
  // It would cover what an open alert says.
  if (newestAlert && newestAlert.over === topWindow()) return void alert(text, newestAlert)
  text = corrected(text)
  toasted = text
  void controls().then((c) => c.toast(String(text), long))
}
/** Hides this toast if it is still shown. */
export function hideToast(text: unknown) {
  if (toasted === text) void controls().then((c) => c.endToast())
}

/** Shows a message, and resolves when it is dismissed. Several at once become one. A `list` is aligned to the left. */
export async function alert(text: unknown, { title = '提示', button = '确定', list = false } = {}): Promise<void> {
  const over = topWindow()
  if (newestAlert?.title !== title || newestAlert.over !== over) {
    const texts = reactive(new Set<string>())
    const dismissed = controls()
      .then((c) => c.alert(() => [...texts].join('\n'), title, button, list))
      .finally(() => {
        if (newestAlert?.texts === texts) newestAlert = undefined
      })
    newestAlert = { title, over, texts, dismissed }
  }
  newestAlert.texts.add(String(corrected(text) ?? ''))
  return newestAlert.dismissed
}

/** For failures on the login pages. */
export const errorAlert = (text: unknown) => alert(text, { title: '错误', button: 'OK' })

/** True if the second button was tapped; dismissing it counts as the first. */
export const confirm = (text: string, { title = '提示', buttons = ['取消', '确定'] } = {}): Promise<boolean> =>
  question([title, text, buttons], false, (c, owner) => c.confirm(text, title, buttons, owner))

/** The typed text, or undefined if the first button was tapped. */
export const prompt = (
  text: string,
  { title = '提示', placeholder = '', buttons = ['取消', '确定'], value = '', password = false } = {},
): Promise<string | undefined> =>
  question([title, text, placeholder], undefined, (c, owner) =>
    // A page that opens meanwhile waits for the password, too.
    c.prompt(text, { title, placeholder, buttons, value, password }, password ? null : owner),
  )

/** The index of the tapped choice, or -1. */
export const actionSheet = (choices: string[], { title = '' } = {}): Promise<number> =>
  question([title, choices], -1, (c, owner) => c.actionSheet(choices, title, owner))

/** Shows pictures full-screen, with swipe and zoom. With `save` there is a button that saves the current one. */
export const previewPictures = (pictures: string[], start = 0, save?: (picture: string) => unknown) =>
  void controls().then((c) => c.preview(pictures, start, save))
