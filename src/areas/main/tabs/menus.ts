import { alert } from '@/phone/dialogs'
import type { Open, ServerCell } from './cells'
import { approvePage, openApproveCell } from './approve-cells'
import { countAftersale, countMessages, type Counts, countSafety, countTasks } from './counts'

export interface Menu {
  title: string
  /** Asks for the menu; the account book's name follows it where it is not the group's. */
  menuCode: string
  /** Store key that keeps the menu until the next login. */
  cache: string
  /** End of the store keys of the user's favourites, one for each account book. */
  favourites: string
  tap: (cell: ServerCell, open: Open) => unknown
  /** The page that a tap opens. */
  page: (cell: ServerCell) => string | undefined
  counts: ((counts: Counts) => unknown)[]
  /** The count that runs by itself, shown or hidden. */
  polls?: (counts: Counts) => unknown
  /** Events that ask for all counts. */
  events: string[]
}

function openPathCell({ url, butCode, butName }: ServerCell, open: Open) {
  if (!url) return alert('该功能尚未开发，请等待~')
  open(url, { reportCode: butCode, butName })
}

export const menus = {
  approve: {
    title: '审批',
    menuCode: 'APPSP',
    cache: 'countSPMenuInfo',
    favourites: 'cysp',
    tap: openApproveCell,
    page: approvePage,
    counts: [countTasks],
    events: ['restNoApproveNumEvent'],
  },
  query: {
    title: '查询',
    menuCode: 'APPCX',
    cache: 'countCXMenuInfo',
    favourites: 'cycx',
    tap: openPathCell,
    page: ({ url }) => url,
    counts: [],
    events: [],
  },
  service: {
    title: '业务',
    menuCode: 'APPYW',
    cache: 'serviceYWMenuInfo',
    favourites: 'cyyw',
    tap: openPathCell,
    page: ({ url }) => url,
    counts: [countMessages, countAftersale, countSafety],
    polls: countMessages,
    events: ['restNoApproveNumEvent', 'restNoServiceNumEvent'],
  },
} satisfies Record<string, Menu>
