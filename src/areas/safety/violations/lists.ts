import { type Ref, watch } from 'vue'
import { type Fields, main, type Options, type Reply } from '@/core/backends'
import { session } from '@/core/session'
import { usePaging } from '@/ui/lists/paging'
import type { State, Violation } from './records'

// The server decides how many rows a page has: only an empty one ends these lists.
const limit = 1

/** The violations in one state, for the safety officers. */
export const useViolations = (state: State, filter: Fields = {}) =>
  usePaging(
    ({ pageNumber }) => main.read<never, Violation[]>('aqhb/getIllegalMsgByState', { ...filter, state, pageNumber }),
    { limit, rows: (reply) => reply.object },
  )

/** The problems that an action lists for the signed-in user; with `tabPage` only those of one tab. */
export function useProblems(action: string, options: Options, tabPage?: Ref<number>) {
  const pages = usePaging<Violation, any>(
    ({ pageNumber }) =>
      main.read(action, { safetyPersonId: session.userId, tabPage: tabPage?.value, pageNumber }, options),
    { limit, rows: ({ bean }: Reply<{ showList: Violation[] }>) => bean?.showList },
  )
  if (tabPage) watch(tabPage, pages.restart)
  return pages
}
