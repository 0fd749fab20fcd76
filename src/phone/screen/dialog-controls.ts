import {
  ActionSheet,
  closeDialog,
  closeToast,
  type DialogOptions,
  ImagePreview,
  showDialog,
  showImagePreview,
  showToast,
} from 'vant'
import 'vant/es/action-sheet/style/index.mjs'
import 'vant/es/dialog/style/index.mjs'
import 'vant/es/image-preview/style/index.mjs'
import 'vant/es/toast/style/index.mjs'
import '@/controls.css'
import { computed, createApp, h, nextTick, ref, shallowReactive, watch } from 'vue'
import { dismissals, dismissDialog } from './dismissals'
import { contentAppeared, screenChanged } from './double-tap'
import { holdFocus } from './focus'
import { isSeen, type PhoneWindow, topWindow } from './stack'

/** Lets the back key close a dialog, until the returned function is called. */
function dismissible(dismiss: () => void) {
  dismissals.push(dismiss)
  return () => void (dismissals.includes(dismiss) && dismissals.splice(dismissals.indexOf(dismiss), 1))
}

/** The page that a dialog belongs to: the one that asks, or over which an alert has appeared; null for every page. */
type Owner = PhoneWindow | null
interface Turn {
  owner?: Owner
  /** Shows the dialog. The returned function hides it. */
  open: () => () => void
}
/** The dialogs that are not answered yet, the oldest first. */
const queue = shallowReactive<Turn[]>([])
/** One is shown at a time, and only with its page: a push message may have opened another page over it. */
const current = computed(() => queue.find(({ owner }) => !owner || owner.closed || isSeen(owner)))
let hide: (() => void) | undefined
watch(current, (turn) => {
  hide?.()
  hide = undefined
  // What the dialog has covered can be read from now on.
  if (!turn) contentAppeared()
  // Vant does not notice that its dialog was closed if it opens again at once.
  void nextTick(() => {
    if (!turn || turn !== current.value || hide) return
    if (turn.owner === undefined) turn.owner = topWindow()
    screenChanged()
    hide = turn.open()
  })
})
/** Resolves with the answer, or with `dismissed` if the user goes back, or the page that asks has closed. */
function inTurn<T>(owner: Owner | undefined, dismissed: T, open: (answer: (value: T) => void) => () => void) {
  return new Promise<T>((resolve) => {
    const dismiss = () => answer(dismissed)
    const turn = shallowReactive<Turn>({
      owner,
      open() {
        const ends = [dismissible(dismiss), open(answer)]
        return () => ends.forEach((end) => end())
      },
    })
    const unwatch = watch(() => owner?.closed, dismiss)
    function answer(value: T) {
      unwatch()
      if (queue.includes(turn)) queue.splice(queue.indexOf(turn), 1)
      resolve(value)
    }
    queue.push(turn)
  })
}

/** Adds what Vant's dialogs lack for keyboards and screen readers: a name and a focus trap. */
function modal(name: string, selector: string) {
  let giveBack: (() => void) | undefined
  return {
    'aria-label': name || '提示',
    'aria-labelledby': undefined,
    'aria-modal': true,
    tabindex: -1,
    async onOpen() {
      await nextTick()
      const shown = [...document.querySelectorAll<HTMLElement>(selector)].at(-1)
      if (shown?.getClientRects().length) giveBack = holdFocus(shown, dismissDialog)
    },
    onClose: () => giveBack?.(),
  }
}
const inDialog = (title: string, options: DialogOptions, owner?: Owner) =>
  inTurn(owner, false, (answer) => {
    // No keyboard control: a code scanner ends its code with Enter, which would answer the dialog that follows.
    showDialog({ title, keyboardEnabled: false, ...modal(title, '.van-dialog'), ...options }).then(
      () => answer(true),
      () => answer(false),
    )
    return closeDialog
  })

export function closeAll() {
  queue.length = 0
  closeToast()
  closePreview()
}

// Vant does not restart its timer when the same message is shown again.
let toastEnd: ReturnType<typeof setTimeout> | undefined
export function toast(message: string, long: boolean) {
  showToast({ message, duration: 0, wordBreak: 'break-word' })
  clearTimeout(toastEnd)
  toastEnd = setTimeout(() => closeToast(), long ? 4000 : 2200)
}
export const endToast = () => closeToast()

export async function alert(message: () => string, title: string, confirmButtonText: string, list = false) {
  await inDialog(title, { message, confirmButtonText, messageAlign: list ? 'left' : 'center' })
}

export const confirm = (message: string, title: string, [no, yes]: string[], owner?: Owner) =>
  inDialog(title, { message, showCancelButton: true, cancelButtonText: no, confirmButtonText: yes }, owner)

interface Prompt {
  title: string
  placeholder: string
  buttons: string[]
  value: string
  password: boolean
}
export async function prompt(text: string, { title, placeholder, buttons, value, password }: Prompt, owner?: Owner) {
  const typed = ref(value)
  const confirmByKey = ({ key, target }: KeyboardEvent) =>
    key === 'Enter' &&
    (target as Element).closest('.van-dialog')!.querySelector<HTMLElement>('.van-dialog__confirm')!.click()
  const kind = password
    ? { type: 'password', autocomplete: 'current-password', enterkeyhint: 'go', onKeydown: confirmByKey }
    : { rows: 2 }
  const message = () =>
    h('div', { class: 'prompt' }, [
      text && h('p', text),
      h(password ? 'input' : 'textarea', {
        ...kind,
        value: typed.value,
        placeholder,
        'aria-label': placeholder || text || title,
        onInput: (event: Event) => (typed.value = (event.target as HTMLTextAreaElement).value),
      }),
    ])
  return (await confirm(message as never, title, buttons, owner)) ? typed.value : undefined
}

export const actionSheet = (choices: string[], title: string, owner?: PhoneWindow) =>
  inTurn<number>(owner, -1, (answer) => {
    const show = ref(false)
    const host = document.body.appendChild(document.createElement('div'))
    const held = modal(title || '请选择', '.van-action-sheet')
    const app = createApp(() =>
      h(ActionSheet, {
        ...held,
        show: show.value,
        title,
        cancelText: '取消',
        actions: choices.map((name) => ({ name })),
        // Answered by the tap, not when the sheet has closed: no file picker would open then (see `pickers.ts`).
        onSelect: (_: unknown, at: number) => answer(at),
        'onUpdate:show': () => answer(-1),
        onClosed: () => {
          app.unmount()
          host.remove()
        },
      }),
    )
    app.mount(host)
    show.value = true
    return () => void (show.value = false)
  })

/** Lets the back key close a preview, which also closes when another page opens. */
function passing(dismiss: () => void) {
  const ends = [dismissible(dismiss), watch(topWindow, dismiss)]
  return () => ends.forEach((end) => end())
}
let closePreview = () => {}
export function preview(images: string[], startPosition: number, save?: (picture: string) => unknown) {
  if (save) return previewToSave(images, startPosition, save)
  const shown = showImagePreview({ images, startPosition, closeable: true, onClose: () => end() })
  closePreview = () => shown?.close()
  const end = passing(closePreview)
}

/** `showImagePreview` has no place for a further button. */
function previewToSave(images: string[], startPosition: number, save: (picture: string) => unknown) {
  const show = ref(false)
  let at = startPosition
  const host = document.body.appendChild(document.createElement('div'))
  const app = createApp(() =>
    h(
      ImagePreview,
      {
        show: show.value,
        images,
        startPosition,
        closeable: true,
        'onUpdate:show': (value: boolean) => (show.value = value),
        onChange: (index: number) => (at = index),
        onClose: () => end(),
        onClosed: () => {
          app.unmount()
          host.remove()
        },
      },
      {
        cover: () => h('button', { class: 'plain-button preview-save', onClick: () => save(images[at]!) }, '保存图片'),
      },
    ),
  )
  app.mount(host)
  closePreview = () => void (show.value = false)
  const end = passing(closePreview)
  show.value = true
}
