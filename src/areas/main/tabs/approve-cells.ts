/*
 * Decides what a tap on an approval cell opens. The cell's code is looked up first among the
 * platforms, then among the lists, and otherwise leads to the inbox. A list opens at once with the
 * cell's title and code, while a platform first has to be asked for the address of the logged-in
 * employee.
 */
import { main, networkFailure } from '@/core/backends'
import { session } from '@/core/session'
import { toast } from '@/phone/dialogs'
import type { Open, ServerCell } from './cells'

const inbox = 'approve/approve-list-c'
/**
 * Five cells share this list, so only the title and `serviceId` passed on opening tell them apart.
 */
const bidSteps = 'approve/approve-bid-bidManage-l-z-z-j-list'
/** Cells with a list of their own; all others open the approval inbox. */
const lists: Partial<Record<string, string>> = {
  apply: 'approve/approve-bid-apply-list',
  bail: 'approve/approve-bid-bail-list',
  project: 'approve/approve-bid-project-list',
  lxsp: bidSteps,
  zbsp: bidSteps,
  zbwj: bidSteps,
  jgsp: bidSteps,
  dbsp: bidSteps,
  WDDB: 'service/jy-my-backlog',
  BASP: 'service/jy-my-ba-backlog',
  DJSP: 'service/vyb-bills-list',
  CLSPLB: 'service/travel-approve-list',
  OASPLB: 'service/oa-approve-list',
  ZHZJSPLB: 'service/zhzj-approve-list',
}

interface Platform {
  page: string
  /** The page's parameter for the address. */
  parameter: string
  action: string
  /** Instead of the page's own. */
  title?: string
  /** The request field for the employee number. */
  employee?: string
  /** Does not open the page without an address. */
  strict?: boolean
}
const card = { page: 'webview_ykt', parameter: 'yktPTUrl', employee: 'empNo' }
/** Other systems, whose addresses differ for each employee. */
const platforms: Partial<Record<string, Platform>> = {
  CLPT: { page: 'webview_travel', parameter: 'clptUrl', action: 'krvxAppTravel/getTravelOnBusinessUrl' },
  OAPT: { page: 'webview_oa', parameter: 'oaptUrl', action: 'krvxOAMessage/getOAPTUrl' },
  YKTPT: { ...card, action: 'krvxYktTerrace/getYktPTUrl' },
  YKTPTFK: { ...card, title: '访客审批', action: 'krvxYktTerrace/getYktPTFKUrl' },
  ZHZJPT: { page: 'webview_zhzj', parameter: 'zhzjPTUrl', action: 'krvxZHZJSystem/getZHZJPTUrl', strict: true },
}

async function personalAddress({ action, employee = 'toUserId', strict }: Platform) {
  // The standard refusal message is off because a missing address gets its own message below.
  const reply = await main.read<never, string>(action, { [employee]: session.username }, { refusal: false })
  if (typeof reply.object === 'string' && reply.object) return reply.object
  // Only a strict platform shows the server's text; a lost reply gets no message here.
  if (!reply.lost) toast((strict && reply.returnMessage) || networkFailure)
  return ''
}

/**
 * Looks in the same order as `openApproveCell`, so both name the same page for a cell.
 */
export const approvePage = ({ id }: ServerCell) => platforms[id]?.page ?? lists[id] ?? inbox

export async function openApproveCell(cell: ServerCell, open: Open) {
  const { id, text } = cell
  const platform = platforms[id]
  if (!platform) return open(approvePage(cell), { title: text.trim(), serviceId: id })
  const address = await personalAddress(platform)
  // Without an address, YKTPT still opens its page with `yktPTUrl` as "", whereas ZHZJPT stays
  // closed.
  if (address || !platform.strict) open(platform.page, { [platform.parameter]: address, title: platform.title })
}
