import type { Ref } from 'vue'
import { main, type Options } from '@/core/backends'
import { session } from '@/core/session'
import { usePaging } from '@/ui/lists/paging'
import type { Violation } from './records'

/** The problems that an action lists for whoever is signed in, on its tab where it has some. They end at an empty page. */
export const useProblems = (action: string, options: Options, tabPage?: Ref<number>) =>
  usePaging(
    ({ pageNumber }) =>
      main.read<{ showList: Violation[] }>(
        action,
        { safetyPersonId: session.userId, tabPage: tabPage?.value, pageNumber },
        { waiting: false, ...options },
      ),
    { limit: 1, rows: (reply) => reply.bean?.showList },
  )
