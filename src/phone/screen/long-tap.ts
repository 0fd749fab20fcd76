import type { ObjectDirective } from 'vue'

type Held = HTMLElement & { held?: () => void }

const swallow = (event: Event) => {
  event.stopImmediatePropagation()
  event.preventDefault()
}
/** The click of the finger's lifting goes to whatever lies there by then, such as a button of the dialog just opened. */
function ignoreLifting() {
  window.addEventListener('click', swallow, { capture: true, once: true })
  window.addEventListener('pointerdown', () => window.removeEventListener('click', swallow, true), {
    capture: true,
    once: true,
  })
}

/**
 * `v-long-tap="run"`: a finger that rests on the element; the tap that follows its lifting does not count.
 * Without a function to run, the element is like any other.
 */
export const vLongTap: ObjectDirective<Held, (() => void) | undefined> = {
  mounted(element, { value }) {
    element.held = value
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
    // A gloved finger never rests quite still.
    element.addEventListener('pointermove', ({ x, y }) => Math.hypot(x - start.x, y - start.y) > 12 && stop())
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) element.addEventListener(end, stop)
    element.addEventListener('contextmenu', (event) => element.held && event.preventDefault())
  },
  updated: (element, { value }) => void (element.held = value),
}
