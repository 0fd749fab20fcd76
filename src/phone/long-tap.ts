import type { ObjectDirective } from 'vue'

type Held = HTMLElement & { held?: () => void }

/** `v-long-tap="run"`: a finger that rests on the element; the tap that follows its lifting does not count. */
export const vLongTap: ObjectDirective<Held, () => void> = {
  mounted(element, { value }) {
    element.held = value
    let timer: ReturnType<typeof setTimeout> | undefined
    let start = { x: 0, y: 0 }
    let done = false
    const stop = () => clearTimeout(timer)
    element.addEventListener('pointerdown', (event) => {
      stop()
      done = false
      start = event
      timer = setTimeout(() => {
        done = true
        element.held?.()
      }, 500)
    })
    // A gloved finger never rests quite still.
    element.addEventListener('pointermove', ({ x, y }) => Math.hypot(x - start.x, y - start.y) > 12 && stop())
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) element.addEventListener(end, stop)
    element.addEventListener('contextmenu', (event) => event.preventDefault())
    element.addEventListener(
      'click',
      (event) => {
        if (done) event.stopImmediatePropagation()
        done = false
      },
      true,
    )
  },
  updated: (element, { value }) => void (element.held = value),
}
