import { type Fields, main, type Options, type Row } from '@/core/backends'
import { toast } from '@/phone/dialogs'
import type { Choice } from '@/ui/fields/choices'
import { usePanel } from '@/ui/fields/panel'
import { usePaging } from '@/ui/lists/paging'

/** A field of a list's filter panel: typed, picked from `choices`, or a date in the notation `date`. */
export interface Filter {
  name: string
  label: string
  placeholder?: string
  choices?: Choice[]
  date?: string
  /** The label is above the field, which leaves the line to a long placeholder. */
  above?: boolean
  /** 重置 keeps its value. */
  stays?: boolean
}
/** The search text that most lists have. */
export const searchBox = (placeholder: string, name = 'fuzzyQuery'): Filter => ({
  name,
  label: '搜索：',
  placeholder,
  above: true,
})

interface ListOptions extends Options {
  /** Further fields of every request; after a change of these, call `pages.restart`. */
  fields?: () => Fields
  /** Options of the first page's request only. */
  firstPage?: Options
}

/**
 * An after-sale list with its filter panel; `ListPage` draws it.
 *
 *     const list = useFilteredList('app/customer/getList', [searchBox('输入客户姓名搜索', 'name')], { method: 'POST' })
 *     on('reloadView', list.pages.refresh)
 */
export function useFilteredList<T extends Row = Row>(
  action: string,
  filters: Filter[],
  { fields, firstPage, ...options }: ListOptions = {},
) {
  const panel = usePanel<Record<string, string>>(Object.fromEntries(filters.map(({ name }) => [name, ''])))
  const pages = usePaging<T>((page) =>
    main.read<T>(
      action,
      { ...page, ...fields?.(), ...panel.applied },
      { refusal: () => toast('查询失败'), ...options, ...(page.pageNumber === 1 && firstPage) },
    ),
  )
  function search() {
    for (const { name } of filters) panel.fields[name] = panel.fields[name]!.trim()
    panel.take()
    void pages.query()
  }
  function reset() {
    for (const { name, stays } of filters) if (!stays) panel.fields[name] = ''
  }
  return { filters, panel, pages, search, reset }
}
export type List<T extends Row = Row> = ReturnType<typeof useFilteredList<T>>
