import { ref } from 'vue'
import type { Reply, Row } from '@/core/backends'
import { type PageFields, usePaging } from '../lists/paging'
import type { Column } from '../tables/table'

/**
 * What can be looked up and taken, said once for `SearchField`, `SearchSheet`, `SearchList` and the fields of `useForm`.
 *
 *     const customers: Search<Customer> = {
 *       title: '选择客户',
 *       label: '客户名称：',
 *       columns: [{ title: '客户编号', value: 'customerCode' }, { title: '客户名称', value: 'customerName' }],
 *       load: (customerName) => main.read('pricehead/getCustomer', { customerName }),
 *     }
 */
export interface Search<T extends Row = Row> {
  title: string
  /** Label of the text to type; without it nothing is typed. */
  label?: string
  placeholder?: string
  columns: Column<T>[]
  /** `typed` is the text of the last 查询, also for further pages. */
  load: (typed: string, page: PageFields) => Promise<Reply<any, any>>
  /** The options of `usePaging`; with a `limit` the rows come page by page. */
  paging?: Parameters<typeof usePaging<T, Reply<any, any>>>[1]
  /** Asks as soon as it is shown, not only on 查询. */
  start?: boolean
  /** A row that stands before the server's, such as 全部. */
  first?: T
  /** What 确定 says before any row is marked; the list then stays. */
  missing?: string
  /** What 查询 says without a typed text; it asks all the same. */
  untyped?: string
  /** The typed text goes once it is answered. */
  empties?: boolean
  /** What a sheet still shows when it opens again: its rows, or its typed text too. With `start` it asks as its page opens. */
  stays?: 'rows' | 'all'
}

/** What is typed and found; `SearchList` draws it. */
export function useSearch<T extends Row>(search: () => Search<T>) {
  const typed = ref('')
  let asked = ''
  const { paging, start = false, empties } = search()
  const pages = usePaging<T, any>((page) => search().load(asked, page), {
    paged: !!paging?.limit,
    ...paging,
    start,
    fixed: true,
  })
  async function query() {
    asked = typed.value
    await pages.query()
    if (empties && pages.state !== 'failed' && typed.value === asked) typed.value = ''
  }
  return { typed, pages, query }
}
export type Found<T extends Row> = ReturnType<typeof useSearch<T>>

/** How a row is taken: by a tap, by a tap and 确定, or several by their ticks and 确定. */
export type Taking = 'tap' | 'confirm' | 'several'
