import { menuCaches } from '@/core/login/login'
import { alert } from '@/phone/dialogs'
import type { Open, ServerCell } from './cells'
import { approvePage, openApproveCell } from './approve-cells'
import { countAftersale, countMessages, type Counts, countSafety, countTasks } from './counts'

export interface Menu {
  title: string
  /** Code of the menu; for other account books than the group's, their name is appended. */
  menuCode: string
  /** Its storage key. */
  cache: string
  /** End of the storage keys for the favourites; each account book has its own. */
  favourites: string
  tap: (cell: ServerCell, open: Open) => unknown
  /** The page that a tap opens. */
  page: (cell: ServerCell) => string | undefined
  counts: ((counts: Counts) => unknown)[]
  /** Runs regularly, also while the tab is hidden. */
  polls?: (counts: Counts) => unknown
  /** Events that update all counts. */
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
    cache: menuCaches.approve,
    favourites: 'cysp',
    tap: openApproveCell,
    page: approvePage,
    counts: [countTasks],
    events: ['restNoApproveNumEvent'],
  },
  query: {
    title: '查询',
    menuCode: 'APPCX',
    cache: menuCaches.query,
    favourites: 'cycx',
    tap: openPathCell,
    page: ({ url }) => url,
    counts: [],
    events: [],
  },
  service: {
    title: '业务',
    menuCode: 'APPYW',
    cache: menuCaches.service,
    favourites: 'cyyw',
    tap: openPathCell,
    page: ({ url }) => url,
    counts: [countMessages, countAftersale, countSafety],
    polls: countMessages,
    events: ['restNoApproveNumEvent', 'restNoServiceNumEvent'],
  },
} satisfies Record<string, Menu>
