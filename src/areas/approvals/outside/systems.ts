interface System {
  title: string
  /** Path family of its actions on the main back end. */
  actions: string
  /** The item's field that holds its address. */
  address: 'url' | 'msgUrl'
  /** The window that shows an item, and the parameters it takes. */
  page: string
  params: (address: string) => Record<string, string>
  /** The action that turns an item's address into one for this user. */
  lookUp?: string
  /** Opens an item even if it has no address. */
  lenient?: boolean
  batch?: 'plain' | 'with select-all'
}

const systems = {
  oa: {
    title: 'OA审批',
    actions: 'krvxOAMessage',
    address: 'url',
    page: 'webview_oa',
    params: (oaptUrl) => ({ oaptUrl }),
    lookUp: 'getOpenOAptApproverUrl',
    batch: 'plain',
  },
  travel: {
    title: '差旅审批',
    actions: 'krvxAppTravel',
    address: 'url',
    page: 'webview_travel',
    params: (clptUrl) => ({ clptUrl }),
    lenient: true,
    batch: 'with select-all',
  },
  funds: {
    title: '资金审批',
    actions: 'krvxZHZJSystem',
    address: 'msgUrl',
    page: 'webview_zhzj',
    params: (zhzjPTUrl) => ({ zhzjPTUrl, tentranceType: 'sp' }),
  },
} satisfies Record<string, System>
export type SystemName = keyof typeof systems
export const systemOf = (name: SystemName): System => systems[name]

/** An approval in an outside system, waiting or done. */
export interface OutsideItem {
  docNumber: string
  docType: string
  taskId: string
  url?: string
  msgUrl?: string
  docTitle?: string
  docTypeName?: string
  applyName?: string
  applyTime?: string
  money?: string | number
  /** 1 agreed, 0 not agreed; only on items that are done. */
  approveResult?: string
}
