/** Elements that trap the focus, the topmost last. */
const holders: HTMLElement[] = []
const isTyping = (element: Element) => element.matches('textarea, input:not([readonly], [type=checkbox], [type=radio])')

/** A focus trap for a sheet or dialog; Escape closes it. The returned function ends it and restores the focus. */
export function holdFocus(holder: HTMLElement, close: () => void) {
  const before = document.activeElement
  function onKey(event: KeyboardEvent) {
    if (holders.at(-1) !== holder || holder.closest('[inert]')) return
    if (event.key === 'Escape') return close()
    if (event.key !== 'Tab') return
    const stops = [
      ...holder.querySelectorAll<HTMLElement>('a[href], button, input, select, textarea, [tabindex]'),
    ].filter((stop) => stop.tabIndex >= 0 && !stop.matches(':disabled') && stop.getClientRects().length)
    const now = document.activeElement
    const edge = stops.at(event.shiftKey ? 0 : -1)
    if (now !== edge && now !== holder && holder.contains(now)) return
    event.preventDefault()
    stops.at(event.shiftKey ? -1 : 0)?.focus()
  }
  holders.push(holder)
  addEventListener('keydown', onKey)
  if (!holder.contains(before)) holder.focus({ preventScroll: true })

  return () => {
    if (!holders.includes(holder)) return
    holders.splice(holders.indexOf(holder), 1)
    removeEventListener('keydown', onKey)
    const now = document.activeElement
    // Not if the page has moved the focus itself, nor to a text field, which would open the keyboard.
    if (now !== document.body && !holder.contains(now)) return
    if (before instanceof HTMLElement && !isTyping(before)) before.focus({ preventScroll: true })
  }
}
