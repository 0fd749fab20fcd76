import { del, get, set } from 'idb-keyval'

// What carries a password lies encrypted under a key that the browser will not give out.
// Over plain http a browser has no such key: then the vault lives in memory only.
const open = new Map<string, string>()
const at = (name: string) => `vault:${name}`
const cipher = (iv: Uint8Array<ArrayBuffer>) => ({ name: 'AES-GCM', iv })
let key: CryptoKey | undefined

/** Writes follow one another, so that a removal never loses against an older write. */
let writing: Promise<unknown> = Promise.resolve()
const inOrder = (write: () => Promise<unknown>) => (writing = writing.then(write).catch(() => {}))

/** Reads these once, before the first page, so that pages can ask at once. Who reads none need not wait. */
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
    // A browser that refuses storage (private mode): memory only.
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
  /** This tab no longer knows any of it; what lies on the phone stays. */
  forget: () => open.clear(),
  /** Resolves when everything is on the phone. */
  settled: () => writing,
}
