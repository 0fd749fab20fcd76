import { sameUser } from './owner'

/** Nobody is signed in, so the server has refused a request without acting on it. The message is for the user. */
export class SignedOut extends Error {}

interface Renewal {
  /** The session that a request to this address is sent in; undefined if it needs none. */
  sessionFor: (address: string) => string | undefined
  /** Signs the user in again after this session has ended, or rejects with `SignedOut`. */
  renew: (ended: string, again: boolean) => Promise<void>
  /** Sends a harmless request, which tells whether the session has ended. */
  probe: () => Promise<Response>
}
let renewal: Renewal = { sessionFor: () => undefined, renew: async () => {}, probe: async () => new Response() }
/** Called by `core/login/sign-in-again.ts`, which loads before any page that needs a session. */
export const provideRenewal = (provided: Renewal) => void (renewal = provided)

/**
 * Sends a request. If the servers have ended the user's session (status 401), he is signed in again, and the request is
 * sent once more. It is never sent for the next user.
 */
export async function withRenewal(address: string, send: () => Promise<Response>) {
  const stillHis = sameUser()
  for (let again = false; ; again = true) {
    const session = renewal.sessionFor(address)
    const answer = await send()
    if (answer.status !== 401 || session === undefined) return answer
    await renewal.renew(session, again)
    if (!stillHis()) throw new SignedOut()
  }
}

/**
 * Renews the session before an upload, if it has ended. Servers cut off an upload that they refuse, often before their
 * answer can be read, and photos need not be sent twice.
 */
export const renewBefore = (address: string) =>
  withRenewal(address, renewal.probe).catch((error) => {
    // Without an answer, the upload itself shows whether the network works.
    if (error instanceof SignedOut) throw error
  })

/** Pictures and films that were loaded again, with their addresses. */
const tried = new WeakMap<Element, string>()
function retry(event: Event) {
  const picture = event.target
  if (!(picture instanceof HTMLImageElement || picture instanceof HTMLVideoElement)) return
  const { src } = picture
  if (tried.get(picture) === src || renewal.sessionFor(src) === undefined) return
  tried.set(picture, src)
  event.stopImmediatePropagation()
  void withRenewal(src, renewal.probe)
    .catch(() => {})
    .finally(() => picture.src === src && (picture.src = src))
}
/**
 * The browser loads pictures and films without `withRenewal`, and does not say why one has failed. If the session has
 * ended, it is renewed; then they load once more. They are never fetched by script: the address could be an action,
 * which only the app itself may send.
 */
export const renewForPictures = () => addEventListener('error', retry, true)
