import { onMounted, onUnmounted } from 'vue'

/** Closes the on-screen keyboard by leaving the current field. */
export function closeKeyboard() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}

/** Keeps the page above the on-screen keyboard, which on many phones covers it, and the focused field in sight. */
export function useKeyboard() {
  const seen = window.visualViewport
  if (!seen) return
  let covered = 0
  let room = seen.height
  function fit() {
    // Zooming in makes the visible part smaller, too.
    const zoomed = seen!.scale > 1
    const height = zoomed ? 0 : Math.max(0, Math.round(innerHeight - seen!.height))
    // Other phones shrink the whole window; the browser's own bars change it by less than 100 px.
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
 * The keys that compose a Chinese word are no commands: Enter ends it, and must not start a search. Safari reports this
 * Enter after the composition, with the key code 229.
 */
export const guardComposing = () => addEventListener('keydown', hideComposing, true)
function hideComposing(event: KeyboardEvent) {
  if (event.isComposing || event.keyCode === 229) event.stopPropagation()
}

/**
 * Vant measures a text box that grows with its text by collapsing it for a moment, at every focus, blur and input. Its
 * height is kept meanwhile, or the page would jump.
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
