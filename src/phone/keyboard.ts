import { onMounted, onUnmounted } from 'vue'

/** Keeps the page above the keyboard, which on many phones lies over it, and the field in use in sight. */
export function useKeyboard() {
  const seen = window.visualViewport
  if (!seen) return
  let last = 0
  function fit() {
    // Zooming in shrinks the visible part too.
    const height = seen!.scale > 1 ? 0 : Math.max(0, Math.round(innerHeight - seen!.height))
    if (height === last) return
    last = height
    document.documentElement.style.setProperty('--keyboard', `${height}px`)
    scrollTo(0, 0)
    const field = document.activeElement
    if (height && field?.matches('input, textarea')) field.scrollIntoView({ block: 'center' })
  }
  onMounted(() => seen.addEventListener('resize', fit))
  onUnmounted(() => seen.removeEventListener('resize', fit))
}
