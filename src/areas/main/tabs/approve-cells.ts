import { main, networkFailure } from '@/core/backends'
import { session } from '@/core/session'
import { toast } from '@/phone/dialogs'
import type { useWindow } from '@/phone/windows'
import type { ServerCell } from './menus'

const bidSteps = 'approve/approve-bid-bidManage-l-z-z-j-list'
const inbox = 'approve/approve-list-c'
/** Lists of their own; every other code is a process of the approval inbox. */
const lists = new Map([
  ['apply', 'approve/approve-bid-apply-list'],
  ['bail', 'approve/approve-bid-bail-list'],
  ['project', 'approve/approve-bid-project-list'],
  ['lxsp', bidSteps],
  ['zbsp', bidSteps],
  ['zbwj', bidSteps],
  ['jgsp', bidSteps],
  ['dbsp', bidSteps],
  ['WDDB', 'service/jy-my-backlog'],
  ['BASP', 'service/jy-my-ba-backlog'],
  ['DJSP', 'service/vyb-bills-list'],
  ['CLSPLB', 'service/travel-approve-list'],
  ['OASPLB', 'service/oa-approve-list'],
  ['ZHZJSPLB', 'service/zhzj-approve-list'],
])

interface Platform {
  page: string
  /** The page's parameter that takes the address. */
  parameter: string
  action: string
  /** The field that carries the employee number. */
  employee: string
  /** Without an address its window does not open. */
  strict?: boolean
}
/** Outside systems, each at an address personal to the employee. */
const platforms = new Map<string, Platform>([
  [
    'CLPT',
    {
      page: 'webview_travel',
      parameter: 'clptUrl',
      action: 'krvxAppTravel/getTravelOnBusinessUrl',
      employee: 'toUserId',
    },
  ],
  ['OAPT', { page: 'webview_oa', parameter: 'oaptUrl', action: 'krvxOAMessage/getOAPTUrl', employee: 'toUserId' }],
  ['YKTPT', { page: 'webview_ykt', parameter: 'yktPTUrl', action: 'krvxYktTerrace/getYktPTUrl', employee: 'empNo' }],
  [
    'YKTPTFK',
    { page: 'webview_ykt', parameter: 'yktPTUrl', action: 'krvxYktTerrace/getYktPTFKUrl', employee: 'empNo' },
  ],
  [
    'ZHZJPT',
    {
      page: 'webview_zhzj',
      parameter: 'zhzjPTUrl',
      action: 'krvxZHZJSystem/getZHZJPTUrl',
      employee: 'toUserId',
      strict: true,
    },
  ],
])

async function personalAddress({ action, employee, strict }: Platform) {
  const reply = await main.get<never, string>(action, { [employee]: session.username }, { refusal: false })
  if (typeof reply.object === 'string' && reply.object) return reply.object
  if (!reply.lost) toast((strict && reply.returnMessage) || networkFailure)
  return ''
}

export async function openApproveCell({ id, text }: ServerCell, open: ReturnType<typeof useWindow>['open']) {
  const platform = platforms.get(id)
  if (!platform) return open(lists.get(id) ?? inbox, { title: text.trim(), serviceId: id })
  const address = await personalAddress(platform)
  if (address || !platform.strict) open(platform.page, { [platform.parameter]: address })
}
