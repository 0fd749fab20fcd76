import type { PhoneWindow } from '@/phone/windows'
import type { Reader, Reply } from './replies'

export type Fields = Record<string, string | number | boolean | null | undefined>

export interface Options {
  /** Milliseconds to wait for the server; a large body gets more time to be sent. `false` waits for ever. */
  timeout?: number | false
  /** Aborts the request. If it is aborted with a text, that is shown instead of `failure`. */
  stop?: AbortController
  /**
   * The waiting dialog, with a text of its own; `false` shows none, like the loads of `useRecord` and `usePaging`, whose
   * pages show a spinner.
   */
  waiting?: boolean | string
  /** By default GET for a read and POST for a change. */
  method?: 'GET' | 'POST'
  /**
   * The toast for a failed request, or a function that shows the failure otherwise; `false` shows nothing. For a change,
   * it must not say that nothing was saved: perhaps only the answer was lost.
   */
  failure?: string | false | (() => unknown)
  /** Shows the server's refusal, by default as a toast; `false` shows nothing. */
  refusal?: ((text: string) => unknown) | false
  /** Decides whether a reply is a success, if not by the back end's own rule (`replies.ts`). */
  success?: (reply: Reply) => boolean
  /** Format of the reply; `any` reads what is not JSON as text. */
  reply?: 'json' | 'json or nothing' | 'text' | 'any'
  /** Character set of the reply, if not UTF-8. */
  charset?: string
  /** How a POST encodes its fields. */
  body?: 'form' | 'json' | 'multipart'
  /**
   * Names the effect of a change that can exist only once, such as the mail of a contract. Another change with the same
   * name is a repeat: it is not sent while the first is under way, and after a lost answer the user has to confirm it.
   * By default a repeat is a change with the same entries, or after a lost answer any from the same page.
   */
  about?: string
  /** With `about`: the page makes one such record only. Sent again from it, it is a repeat, also under another name. */
  single?: boolean
  /**
   * Sending the change twice has the same effect as sending it once: then nobody is asked. By default true if a part
   * of the action's path starts with `update`, `edit` or `del`.
   */
  idempotent?: boolean
  /**
   * Finds out after a lost answer whether the server has made the change, so that the user need not be asked. Returns
   * its reply, undefined if the change was not made, or `unclear`.
   */
  earlier?: () => Promise<Reply | 'unclear' | undefined>
  /** A change that the user has not asked for, such as a read mark: no page reloads because of it. */
  background?: boolean
  /** The address without token, data source and company code. */
  bare?: boolean
}

export const networkFailure = '网络连接失败，请重新尝试一下'
/** After a lost answer, if the record or list has changed: it may have been a colleague. */
export const perhapsMade = '刚才的操作可能已生效'

export interface Request {
  address: string
  init: RequestInit
  options: Options
  changes: boolean
  /** It reads again what the user has seen. */
  silently: boolean
  read: Reader
  window?: PhoneWindow
}
