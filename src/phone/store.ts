/** What the browser has refused to store, since its storage is full or blocked. */
const unstored = new Map<string, string>()

/** Reads a stored record; undefined if it is missing or damaged, which means that `holds` is false or throws. */
export function readRecord<T>(text: string | null, holds: (record: T) => unknown): T | undefined {
  try {
    const record: T = JSON.parse(text!)
    return holds(record) ? record : undefined
  } catch {
    return undefined
  }
}

/**
 * Texts in `localStorage`. If the browser refuses to store them, they are kept in memory until the app closes.
 * Passwords belong into the `vault`.
 */
export const store = {
  get(key: string) {
    try {
      return unstored.get(key) ?? localStorage.getItem(key)
    } catch {
      return null
    }
  },
  /** Returns whether the text is still there after a restart. */
  set(key: string, value: string) {
    try {
      localStorage.setItem(key, value)
      unstored.delete(key)
      return true
    } catch {
      // Otherwise the old text would be back after a restart.
      store.remove(key)
      unstored.set(key, value)
      return false
    }
  },
  keys() {
    try {
      return [...unstored.keys(), ...Object.keys(localStorage)]
    } catch {
      return [...unstored.keys()]
    }
  },
  remove(...keys: string[]) {
    for (const key of keys) {
      unstored.delete(key)
      try {
        localStorage.removeItem(key)
      } catch {
        // If the storage is blocked, it is empty.
      }
    }
  },
  /** `holds` checks what the caller relies on: `store.read<Cell[]>('menu', (cells) => cells.every(({ id }) => id))`. */
  read: <T>(key: string, holds: (record: T) => unknown) => readRecord(store.get(key), holds),
  write: (key: string, record: unknown) => store.set(key, JSON.stringify(record)),
  /** Clears this tab's memory; the stored texts stay. */
  forget: () => unstored.clear(),
}
