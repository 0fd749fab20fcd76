import { del, get, set } from 'idb-keyval'
import { readRecord } from './store'

// Keeps what contains a password, encrypted with a key that scripts cannot read out.
// Over plain http browsers offer no encryption: then it is kept in memory only.
const open = new Map<string, string>()
const at = (name: string) => `vault:${name}`
const cipher = (iv: Uint8Array<ArrayBuffer>) => ({ name: 'AES-GCM', iv })
let key: CryptoKey | undefined

/** Writes run one after the other, so that an older one cannot undo a removal. */
let writing: Promise<unknown> = Promise.resolve()
const inOrder = (write: () => Promise<unknown>) => (writing = writing.then(write).catch(() => {}))

/**
 * Loads these values before the first page opens, so that `vault.get` needs no `await`. Some phones' databases never
 * answer: after `timeout` milliseconds the app starts without them.
 */
export async function openVault(names: string[], timeout = 3000) {
  open.clear()
  let waiting = true
  const found = inOrder(async () => {
    for (const [name, text] of await read(names)) if (waiting) open.set(name, text)
  })
  await Promise.race([found, new Promise((enough) => setTimeout(enough, timeout))])
  waiting = false
}
async function read(names: string[]) {
  const found = new Map<string, string>()
  key = undefined
  if (!globalThis.crypto?.subtle) return found
  // If the browser refuses storage, as in private mode, this throws, and the values are kept in memory only.
  let stored = await get<CryptoKey>('vault')
  if (!(stored instanceof CryptoKey)) {
    stored = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
    await set('vault', stored)
  }
  key = stored
  for (const name of names) {
    try {
      const { iv, data } = (await get<{ iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer }>(at(name)))!
      found.set(name, new TextDecoder().decode(await crypto.subtle.decrypt(cipher(iv), key, data)))
    } catch {
      // Missing, or damaged.
    }
  }
  return found
}

export const vault = {
  get: (name: string) => open.get(name) ?? null,
  /** Like `store.read`. */
  read: <T>(name: string, holds: (record: T) => unknown) => readRecord(vault.get(name), holds),
  set(name: string, text: string) {
    open.set(name, text)
    void inOrder(async () => {
      if (!key) return
      const iv = crypto.getRandomValues(new Uint8Array(12))
      await set(at(name), { iv, data: await crypto.subtle.encrypt(cipher(iv), key, new TextEncoder().encode(text)) })
    })
  },
  remove(...names: string[]) {
    for (const name of names) {
      open.delete(name)
      void inOrder(() => del(at(name)))
    }
  },
  /** Clears this tab's memory; the stored values stay. */
  forget: () => open.clear(),
  /** Resolves when all writes are done. */
  settled: () => writing,
}
