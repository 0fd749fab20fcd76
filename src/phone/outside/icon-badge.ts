/** Sets the number on the app's icon; 0 removes it. Does nothing if the browser has no such number. */
export const setIconBadge = (count: number) =>
  void (count > 0 ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.())?.catch(() => {})
