/** Plain texts that outlive a restart; every page reads them at once. */
export const store = {
  get: (key: string) => localStorage.getItem(key),
  set(key: string, value: string) {
    try {
      localStorage.setItem(key, value)
    } catch (error) {
      // A full store must not stop the page that writes.
      console.warn('store is full', key, error)
    }
  },
  remove: (...keys: string[]) => keys.forEach((key) => localStorage.removeItem(key)),
  /** A stored record; undefined where there is none or it cannot be read. */
  read<T>(key: string): T | undefined {
    try {
      return JSON.parse(localStorage.getItem(key) ?? 'null') ?? undefined
    } catch {
      return undefined
    }
  },
  write: (key: string, value: unknown) => store.set(key, JSON.stringify(value)),
}
