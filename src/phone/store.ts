/** Texts that are kept when the app closes (`localStorage`). Passwords belong into the `vault`. */
export const store = {
  get: (key: string) => localStorage.getItem(key),
  set(key: string, value: string) {
    try {
      localStorage.setItem(key, value)
    } catch (error) {
      // The page that writes goes on if the storage is full.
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
