/** Functions that close the open dialogs, the newest last. */
export const dismissals: (() => void)[] = []

/** Closes the newest dialog, as its first button would; false if none is open. */
export function dismissDialog() {
  const dismiss = dismissals.pop()
  dismiss?.()
  return !!dismiss
}
