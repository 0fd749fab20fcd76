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
import { createApp, h, nextTick, ref, watch } from 'vue'
import { dismissals, dismissDialog } from '../dialogs'
import { holdFocus } from './focus'
import { topWindow } from './stack'

/** Lets the back key close what is shown; the function it returns ends that. */
function dismissible(dismiss: () => void) {
  dismissals.push(dismiss)
  return () => void (dismissals.includes(dismiss) && dismissals.splice(dismissals.indexOf(dismiss), 1))
}
/** Also gives way to a page that a message opens: nothing is lost with it. */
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

/** What makes a control of Vant's a dialog to keys and screen readers: it has a name, and the focus while it is open. */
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
// The Enter that ends a scanned code must not answer the question that follows it.
const dialog = (title: string) => ({ title, keyboardEnabled: false, ...modal(title, '.van-dialog') })

export function closeAll() {
  closeDialog()
  closeToast()
  closePreview()
}

// Vant's own clock would run on when the same message is shown again.
let toastEnd: ReturnType<typeof setTimeout> | undefined
export function toast(message: string, long: boolean) {
  showToast({ message, duration: 0, wordBreak: 'break-word' })
  clearTimeout(toastEnd)
  toastEnd = setTimeout(() => closeToast(), long ? 4000 : 2200)
}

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
        // Answered by the tap, not when the sheet has gone: no file picker would open then (`camera.ts`).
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

/** Vant's own call has no room for a button. */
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
