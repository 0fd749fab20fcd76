import { main, newest, type Reply, type Row } from '@/core/backends'
import { auditStatus } from '@/core/codes'
import { toast } from '@/phone/dialogs'
import { isSeen, type Params, useWindow } from '@/phone/windows'
import type { Search } from '../fields/search'

// Shared by contracts, quotations and transport requests.

/** Searches for customers, materials or suppliers, which can take the server minutes. */
export const find = (action: string, fields: Row) => main.read(action, fields, { timeout: 150_000 })

export const customersOf = <T extends Row = Row>(action: string): Search<T> => ({
  title: '选择客户',
  label: '客户名称：',
  columns: [
    { title: '客户编号', value: 'customerCode' },
    { title: '客户名称', value: 'customerName' },
  ],
  load: (customerName) => find(action, { customerName }),
})

/** The reply for a head without a number, which has no lines yet. */
export const noLines: Reply<never> = { ok: true, lost: false, returnMessage: '', beans: [] }

/** The number of approval steps, and of those still open; missing before the approval starts. */
export interface Audited {
  auditCount?: number | null
  auditCountN?: number | null
}
/** The state of a document's approval. */
export const auditState = ({ auditCount, auditCountN }: Audited) => auditStatus(auditCount ?? 0, auditCountN ?? 0)

/** The message for a successful reply without the record. */
export const notLoaded = '内容没有加载成功'

/** For opening pages under `service/`; their window id is their name without the folder. */
export function usePages() {
  const { openNamed, self } = useWindow()
  const show = (name: string, params?: Params) => openNamed(`service/${name}`, params)
  const latest = newest()
  /** Asks the server before a page opens. An answer is ignored if the user has tapped something else meanwhile. */
  async function lookUp<T = Row>(action: string, fields: Row, then: (reply: Reply<T>) => unknown) {
    self.busy = true
    const reply = await latest(main.read<T>(action, fields, { waiting: false }))
    if (reply) self.busy = false
    if (reply?.ok && isSeen(self) && !self.sheets.size) then(reply)
  }
  /** Loads a record and opens a page with it as the parameter `cdata`. */
  const showRecord = (name: string, action: string, fields: Row, params?: Params) =>
    lookUp(action, fields, ({ object }) => (object ? show(name, { cdata: object, ...params }) : toast(notLoaded)))
  return { show, lookUp, showRecord }
}
