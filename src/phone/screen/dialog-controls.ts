import {
  ActionSheet,
  closeDialog,
  closeToast,
  ImagePreview,
  showConfirmDialog,
  showDialog,
  showImagePreview,
  showToast,
} from 'vant'
import 'vant/es/action-sheet/style/index.mjs'
import 'vant/es/dialog/style/index.mjs'
import 'vant/es/image-preview/style/index.mjs'
import 'vant/es/toast/style/index.mjs'
import '@/controls.css'
import { createApp, h, nextTick, ref, watch } from 'vue'
import { dismissals, dismissDialog } from './dismissals'
import { holdFocus } from './focus'
import { topWindow } from './stack'

/** Lets the back key close a dialog, until the returned function is called. */
function dismissible(dismiss: () => void) {
  dismissals.push(dismiss)
  return () => void (dismissals.includes(dismiss) && dismissals.splice(dismissals.indexOf(dismiss), 1))
}
/** Also closes it when a push message opens another page. Only for dialogs that need no answer. */
function passing(dismiss: () => void) {
  const ends = [dismissible(dismiss), watch(topWindow, dismiss)]
  return () => ends.forEach((end) => end())
}
function orDismissed<T>(shown: Promise<T>, dismissed: T) {
  return new Promise<T>((resolve) => {
    const end = dismissible(() => {
      closeDialog()
      resolve(dismissed)
    })
    void shown.finally(end).then(resolve)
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
// No keyboard control: a code scanner ends its code with Enter, which would answer the dialog that follows.
const dialog = (title: string) => ({ title, keyboardEnabled: false, ...modal(title, '.van-dialog') })

export function closeAll() {
  closeDialog()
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

export const alert = async (message: () => string, title: string, confirmButtonText: string, list = false) => {
  await orDismissed(
    showDialog({ ...dialog(title), message, confirmButtonText, messageAlign: list ? 'left' : 'center' }).catch(
      () => {},
    ),
    undefined,
  )
}

export const confirm = (message: string, title: string, [no, yes]: string[]) =>
  orDismissed(
    showConfirmDialog({ ...dialog(title), message, cancelButtonText: no, confirmButtonText: yes }).then(
      () => true,
      () => false,
    ),
    false,
  )

interface Prompt {
  title: string
  placeholder: string
  buttons: string[]
  value: string
}
export async function prompt(text: string, { title, placeholder, buttons, value }: Prompt) {
  const typed = ref(value)
  const message = () =>
    h('div', { class: 'prompt' }, [
      text && h('p', text),
      h('textarea', {
        rows: 2,
        value: typed.value,
        placeholder,
        'aria-label': placeholder || text || title,
        onInput: (event: Event) => (typed.value = (event.target as HTMLTextAreaElement).value),
      }),
    ])
  return (await confirm(message as never, title, buttons)) ? typed.value : undefined
}

export function actionSheet(choices: string[], title: string, cancelText: string) {
  return new Promise<number>((resolve) => {
    const show = ref(false)
    const host = document.body.appendChild(document.createElement('div'))
    const held = modal(title || '请选择', '.van-action-sheet')
    const app = createApp(() =>
      h(ActionSheet, {
        ...held,
        show: show.value,
        title,
        cancelText,
        actions: choices.map((name) => ({ name })),
        'onUpdate:show': (value: boolean) => (show.value = value),
        // Resolved by the tap, not when the sheet has closed: no file picker would open then (see `pickers.ts`).
        onSelect: (_: unknown, at: number) => {
          show.value = false
          resolve(at)
        },
        onClosed: () => {
          end()
          app.unmount()
          host.remove()
          resolve(-1)
        },
      }),
    )
    app.mount(host)
    const end = passing(() => (show.value = false))
    show.value = true
  })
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
