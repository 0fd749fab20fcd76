import type { ObjectDirective } from 'vue'

type Held = HTMLElement & { held?: () => void }

const swallow = (event: Event) => {
  event.stopImmediatePropagation()
  event.preventDefault()
}
/** Lifting the finger causes a click, which could hit a button of the dialog that has just opened. */
function ignoreLifting() {
  window.addEventListener('click', swallow, { capture: true, once: true })
  window.addEventListener('pointerdown', () => window.removeEventListener('click', swallow, true), {
    capture: true,
    once: true,
  })
}

/** `v-long-tap="run"` runs a function when a finger rests on the element; without a function it does nothing. */
export const vLongTap: ObjectDirective<Held, (() => void) | undefined> = {
  mounted(element, { value }) {
    element.held = value
    // The text under the finger would be selected.
    if (value) element.style.setProperty('-webkit-user-select', 'none')
    let timer: ReturnType<typeof setTimeout> | undefined
    let start = { x: 0, y: 0 }
    const stop = () => clearTimeout(timer)
    element.addEventListener('pointerdown', (event) => {
      stop()
      start = event
      timer = setTimeout(() => {
        if (!element.held) return
        ignoreLifting()
        element.held()
      }, 500)
    })
    // A gloved finger always moves a little.
    element.addEventListener('pointermove', ({ x, y }) => Math.hypot(x - start.x, y - start.y) > 12 && stop())
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) element.addEventListener(end, stop)
    element.addEventListener('contextmenu', (event) => element.held && event.preventDefault())
  },
  updated: (element, { value }) => void (element.held = value),
}
