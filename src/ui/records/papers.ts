import { main, newest, type Reply, type Row } from '@/core/backends'
import { auditStatus } from '@/core/codes'
import { toast } from '@/phone/dialogs'
import { isSeen, type Params, useWindow } from '@/phone/windows'
import type { Search } from '../fields/search'

// What the papers of the sales side (contracts, quotations, transport requests) do alike.

/** The server may take minutes to look through its customers, materials and suppliers. */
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

/** The lines of a head without a number: there are none to ask for. */
export const noLines: Reply<never> = { ok: true, lost: false, returnMessage: '', beans: [] }

/** The steps of a paper's approval, and those still open; missing until there is one. */
export interface Audited {
  auditCount?: number | null
  auditCountN?: number | null
}
/** How far the approval of a paper has come. */
export const auditState = ({ auditCount, auditCountN }: Audited) => auditStatus(auditCount ?? 0, auditCountN ?? 0)

/** What is said of an answer that accepts, but brings no record. */
export const notLoaded = '内容没有加载成功'

/** Opens pages under `service/`, whose window id is their name. */
export function usePages() {
  const { openNamed, self } = useWindow()
  const show = (name: string, params?: Params) => openNamed(`service/${name}`, params)
  const latest = newest()
  /** The server says whether a record may be opened; only the last one asked for is, and never over another page or a sheet. */
  async function lookUp<T = Row>(action: string, fields: Row, then: (reply: Reply<T>) => unknown) {
    self.busy = true
    const reply = await latest(main.read<T>(action, fields, { waiting: false }))
    if (reply) self.busy = false
    if (reply?.ok && isSeen(self) && !self.sheets.size) then(reply)
  }
  /** Opens a page with the record that the server has now as its `cdata`; without one it would be an empty form. */
  const showRecord = (name: string, action: string, fields: Row, params?: Params) =>
    lookUp(action, fields, ({ object }) => (object ? show(name, { cdata: object, ...params }) : toast(notLoaded)))
  return { show, lookUp, showRecord }
}
