/** The number on the app's icon; 0 takes it away. Browsers without one ignore it. */
export const setIconBadge = (count: number) =>
  void (count > 0 ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.())?.catch(() => {})
