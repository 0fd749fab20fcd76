import { onMounted, onUnmounted } from 'vue'

/** Keeps the page above the keyboard, which on many phones lies over it, and the field in use in sight. */
export function useKeyboard() {
  const seen = window.visualViewport
  if (!seen) return
  let covered = 0
  let room = seen.height
  function fit() {
    // Zooming in shrinks the visible part too.
    const zoomed = seen!.scale > 1
    const height = zoomed ? 0 : Math.max(0, Math.round(innerHeight - seen!.height))
    // Other phones make the whole window lower; the browser's own bars take less than this.
    const rose = !zoomed && (height > covered || room - seen!.height > 100)
    room = seen!.height
    document.documentElement.style.setProperty('--keyboard', `${height}px`)
    if (height !== covered) scrollTo(0, 0)
    covered = height
    const field = document.activeElement
    if (rose && field?.matches('input, textarea')) field.scrollIntoView({ block: 'center' })
  }
  onMounted(() => seen.addEventListener('resize', fit))
  onUnmounted(() => seen.removeEventListener('resize', fit))
}

/**
 * A text box that grows with its text is folded up for a moment to be measured, whenever it is entered, left or typed
 * in. Its room is held until then: a page that became shorter would jump away from under the finger.
 */
export function steadyTextBoxes() {
  for (const type of ['focus', 'blur', 'input']) addEventListener(type, holdRoom, true)
}
function holdRoom({ target }: Event) {
  const room = target instanceof HTMLTextAreaElement && target.parentElement
  if (!room) return
  room.style.minHeight = `${target.offsetHeight}px`
  requestAnimationFrame(() => (room.style.minHeight = ''))
}
