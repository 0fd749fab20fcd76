import { del, get, set } from 'idb-keyval'

// Keeps what contains a password, encrypted with a key that scripts cannot read out.
// Over plain http browsers offer no encryption: then it is kept in memory only.
const open = new Map<string, string>()
const at = (name: string) => `vault:${name}`
const cipher = (iv: Uint8Array<ArrayBuffer>) => ({ name: 'AES-GCM', iv })
let key: CryptoKey | undefined

/** Writes run one after the other, so that an older one cannot undo a removal. */
let writing: Promise<unknown> = Promise.resolve()
const inOrder = (write: () => Promise<unknown>) => (writing = writing.then(write).catch(() => {}))

/** Loads these values before the first page opens, so that `vault.get` needs no `await`. */
export function openVault(names: string[]) {
  open.clear()
  return inOrder(() => read(names))
}
async function read(names: string[]) {
  if (!globalThis.crypto?.subtle) return
  try {
    key = await get<CryptoKey>('vault')
    if (!key) {
      key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
      await set('vault', key)
    }
    for (const name of names) {
      const kept = await get<{ iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer }>(at(name))
      if (!kept) continue
      const text = await crypto.subtle.decrypt(cipher(kept.iv), key, kept.data).catch(() => undefined)
      if (text) open.set(name, new TextDecoder().decode(text))
    }
  } catch {
    // The browser refuses storage, as in private mode: memory only.
    key = undefined
  }
}

export const vault = {
  get: (name: string) => open.get(name) ?? null,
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
