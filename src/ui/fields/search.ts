import { ref } from 'vue'
import type { Reply, Row } from '@/core/backends'
import { type PageFields, usePaging } from '../lists/paging'
import type { Column } from '../tables/table'

/**
 * A search for records, used by `SearchField`, `SearchSheet`, `SearchList` and the fields of `useForm`.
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
  /** Label of the search text; without it there is no text field. */
  label?: string
  placeholder?: string
  columns: Column<T>[]
  /** `typed` is the search text. */
  load: (typed: string, page: PageFields) => Promise<Reply<any, any>>
  /** The options of `usePaging`; with a `limit` the rows come page by page. */
  paging?: Parameters<typeof usePaging<T, Reply<any, any>>>[1]
  /** Searches at once, not only after 查询. */
  start?: boolean
  /** A row above those of the server, such as 全部. */
  first?: T
  /** The toast for 确定 without a selected row; without this toast, 确定 chooses no row. */
  missing?: string
  /** A toast for 查询 without a text; it searches all the same. */
  untyped?: string
  /** Clears the search text after each search. */
  empties?: boolean
  /**
   * What a sheet keeps when it is closed: its rows, or also the text. With `start` it then searches when its page
   * opens.
   */
  stays?: 'rows' | 'all'
}

/** The state of a search; `SearchList` draws it. */
export function useSearch<T extends Row>(search: () => Search<T>) {
  const typed = ref('')
  let searched = ''
  const { paging, start = false, empties } = search()
  const pages = usePaging<T, any>((page) => search().load(searched, page), {
    paged: !!paging?.limit,
    ...paging,
    start,
    fixed: true,
    waiting: true,
  })
  async function query() {
    searched = typed.value
    await pages.query()
    if (empties && pages.state !== 'failed' && typed.value === searched) typed.value = ''
  }
  return { typed, pages, query }
}
export type Found<T extends Row> = ReturnType<typeof useSearch<T>>

/** How rows are selected: one by a tap, one by a tap and 确定, or several by ticks and 确定. */
export type Taking = 'tap' | 'confirm' | 'several'
