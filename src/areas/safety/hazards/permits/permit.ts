import { watchEffect } from 'vue'
import { form, safety } from '@/core/backends'
import { alert } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'
import type { InfoField } from '@/ui/records/info'
import { useRecord } from '@/ui/records/record'
import { permits } from '../../actions'
import type { LogEntry } from '../../danger'

/** A permit for high-risk work. It also has the fields of the check items in `items.ts`. */
export interface Permit {
  id: string
  /** See `statuses.ts`. */
  status: number | string
  highRiskCode?: string
  /** See `licenceLevels` and `jobCategories`. */
  licenceLevel?: number | string
  jobCategory?: number | string
  /** Metres. */
  workingHeight?: number | string
  jobDescription?: string
  applicantName?: string
  appDeptName?: string
  applicationTime?: string
  guardianName?: string
  /** 1: guardian and workers come from an outside unit. */
  partyTheThird?: number | string
  partyTheThirdUserName?: string
  partyTheThirdDeptName?: string
  /** The outside guardian's identity card. */
  partyTheThirdImg?: string
  /** The unit that does the work, with its department and company. */
  deptId?: string
  deptName?: string | null
  factoryId?: string | null
  companyId?: string | null
  /** The planned time of the work, and the validity of the permit. */
  constructionTime?: string
  constructionEndTime?: string
  effectiveStartTime?: string
  effectiveEndTime?: string
  /** Who decides next. */
  confirmingPerson?: string
  confirmingPersonName?: string
  /** Opinions, each with its signature. */
  opinionsApplication?: string
  opinionsApplicationUser?: string
  annulusSecurity?: string
  annulusSecurityImg?: string
  workArea?: string
  workAreaImg?: string
  ehsHighriskLog?: LogEntry[] | null
}

/** `num` 1 loads the head and the history of a permit, 2 its form with the photos; without `num`, it loads everything. */
export const readPermit = (id: string, method: 'GET' | 'POST', num?: 1 | 2) =>
  safety.read<Permit>(`${permits}/getHighriskById?${form({ id })}`, { num }, { method })

/**
 * The permit that the page was opened for, and its application form for `PermitForm`. The photos of the form are
 * megabytes, so it loads after the rest of the page has been drawn.
 */
export function usePermit(method: 'GET' | 'POST') {
  const { params, self } = useWindow<{ Id: string }>()
  let headRead: ReturnType<typeof readPermit>
  const permit = useRecord(() => (headRead = readPermit(params.Id, method, 1)))
  const drawn = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
  const form = useRecord<Permit>(
    (step) => headRead.then(drawn).then(() => step(() => readPermit(params.Id, 'POST', 2))),
    undefined,
    // Decisions do not change the form; loading it again would only delay the next one.
    { fixed: true },
  )
  // Its sections start folded, and would not show that they are loading.
  watchEffect(() => (self.busy = form.state === 'loading'))
  return { permit, form }
}
export type PermitForm = ReturnType<typeof usePermit>['form']

export const head: InfoField<Permit>[] = [
  ['申请人', 'applicantName'],
  ['申请部门', 'appDeptName'],
  ['申请时间', 'applicationTime'],
]

export const licenceLevels: Record<string, string> = { 1: '公司', 2: '部门' }
export const jobCategories: Record<string, string> = { 1: 'I级', 2: 'II级', 3: 'III级', 4: 'IV级' }

/** Shows the safety duties of a role. */
export const showDuties = (duties: string[]) =>
  alert(duties.map((duty, at) => `${at + 1}、${duty}`).join('\n'), { title: '危险作业安全职责', list: true })
