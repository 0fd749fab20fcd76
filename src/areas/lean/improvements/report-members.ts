import { changeByGet, main, type Options, type Reply } from '@/core/backends'
import { session } from '@/core/session'
import { alert, toast } from '@/phone/dialogs'
import { store } from '@/phone/store'

// A report on a topic is saved first, and then gets the members of its topic. If the app is closed in between, they
// follow when the employee looks at his improvements, or is about to write another report.

interface Unfinished {
  employee: string
  topic: string
  /** The topic's name, which the report has, too. */
  name: string
}
const key = 'reportsWithoutMembers'
const stored = () =>
  store.read<Record<string, Unfinished>>(key, (all) => Object.values(all).every(({ employee }) => employee)) ?? {}
/** The topic whose members this report still needs. */
export const unfinishedReport = (id: string) => stored()[id]
/** To be called before a report is saved, and without `report` when it has its members. */
export const noteReport = (id: string, report?: Omit<Unfinished, 'employee'>) =>
  store.write(key, { ...stored(), [id]: report && { ...report, employee: session.username } })

/** With `again` they may have been copied already: a second copy could list them twice. */
export async function copyMembers(newLeanId: string, again: boolean, given: Options) {
  const options = { timeout: 150_000, ...given }
  const { topic: id, name: projectName } = unfinishedReport(newLeanId)!
  if (again) {
    const own = await main.read('leanketi/queryUser', { id: newLeanId }, options)
    const needed = own.ok ? await main.read('leanketi/queryUser', { id, projectName }, options) : own
    if (!needed.ok || members(own) === members(needed)) return needed
  }
  return changeByGet('leanketi/saveUserList', { newLeanId, id }, { idempotent: true, ...options })
}
/** In any order. */
const members = ({ beans = [] }: Reply) =>
  beans
    .map(({ EMPNAME, WEIGHT }) => `${EMPNAME} ${Number(WEIGHT)}`)
    .sort()
    .join()

/** Completes what the employee has left unfinished, and tells him. */
export async function completeReports() {
  const silent = { waiting: false, failure: false, refusal: false, background: true } as const
  for (const [id, { employee, name }] of Object.entries(stored())) {
    if (employee !== session.username) continue
    const report = await main.read('leanketi/getById', { id }, silent)
    const arrived = report.object?.projectName === name
    const reply = arrived ? await copyMembers(id, true, silent) : report
    // A refusal without a code is not about the report: the session may have ended.
    if (reply.lost || reply.returnCode === undefined) continue
    noteReport(id)
    if (arrived && reply.ok) toast(`“${name}”的报告和参与人员已经保存`, { long: true })
    else if (arrived) void alert(`“${name}”的报告已经保存，但参与人员没有保存：${reply.returnMessage}`)
  }
}
