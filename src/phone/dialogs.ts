// Vant's dialogs load when the start is over (`loadDialogs`) or when the first one is wanted.
const controls = () => import('./dialog-controls')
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
function inTurn<T>(show: (c: Awaited<ReturnType<typeof controls>>) => Promise<T>): Promise<T> {
  const turn = last.then(async () => show(await controls()))
  last = turn.catch(() => {})
  return turn
}

/** Takes away whatever dialog or toast is showing, unanswered. */
export async function closeDialogs() {
  last = Promise.resolve()
  dismissals.length = 0
  ;(await controls()).closeAll()
}

export function toast(text: unknown, { long = false } = {}) {
  if (text) void controls().then((c) => c.toast(String(text), long))
}

/** Shows a message; pages go on at once, or await it to act when it is dismissed. */
export const alert = (text: unknown, { title = '提示', button = '确定' } = {}): Promise<void> =>
  inTurn((c) => c.alert(String(text ?? ''), title, button))

/** The login pages show their failures so. */
export const errorAlert = (text: unknown) => alert(text, { title: '错误', button: 'OK' })

/** True when the second button was tapped; dismissing is the first. */
export const confirm = (text: string, { title = '提示', buttons = ['取消', '确定'] } = {}): Promise<boolean> =>
  inTurn((c) => c.confirm(text, title, buttons))

/** The text typed, or undefined when the first button was tapped. */
export const prompt = (
  text: string,
  { title = '提示', placeholder = '', buttons = ['取消', '确定'], value = '' } = {},
): Promise<string | undefined> => inTurn((c) => c.prompt(text, { title, placeholder, buttons, value }))

/** The position of the choice tapped, or -1. */
export const actionSheet = (choices: string[], { title = '', cancel = '取消' } = {}): Promise<number> =>
  inTurn((c) => c.actionSheet(choices, title, cancel))

/** Shows pictures full-screen, with swipe and zoom. */
export const previewPictures = (pictures: string[], start = 0) =>
  void controls().then((c) => c.preview(pictures, start))
