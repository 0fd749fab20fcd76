import { alert, toast } from '@/phone/dialogs'
import { store } from '@/phone/store'
import { windows } from '@/phone/windows'
import { changeByGet, main, type Options, type Reply } from './backends'
import { session } from './session'

// A report on a lean topic is saved first, and then gets the members of its topic. If the app is closed in between, the
// members follow when the employee is back.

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
export function noteReport(id: string, report?: Omit<Unfinished, 'employee'>) {
  const { [id]: _, ...others } = stored()
  store.write(key, report ? { ...others, [id]: { ...report, employee: session.username } } : others)
}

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

/** Completes what the employee has left unfinished, and tells him. An open form does that itself. */
export async function completeReports() {
  if (windows.some(({ path }) => path === 'service/jy-addketi-reported')) return
  const silent = { waiting: false, failure: false, refusal: false, background: true } as const
  for (const [id, { employee, name }] of Object.entries(stored())) {
    if (employee !== session.username) continue
    const report = await main.read('leanketi/getById', { id }, silent)
    const arrived = report.object?.projectName === name
    const reply = arrived ? await copyMembers(id, true, silent) : report
    // A refusal without a code is not about the report: the session may have ended.
    if (reply.lost || reply.returnCode === undefined) continue
    noteReport(id)
    if (arrived && reply.ok) toast(`“${name}”的报告和参与人员已经保存`)
    else if (arrived) void alert(`“${name}”的报告已经保存，但参与人员没有保存：${reply.returnMessage}`)
  }
}
