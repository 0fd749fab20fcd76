import { reactive } from 'vue'
import { type Fields, path, safety } from '@/core/backends'
import { session } from '@/core/session'
import { toText } from '@/core/values'
import { useCascade, useDepartments } from '@/ui/fields/departments'
import { useRecord } from '@/ui/records/record'
import { permits } from '../../actions'
import type { Colleague } from '../PersonSheet.vue'

/** Where guardian and workers come from. */
export const [outside, own] = [1, 2]

/** The user as the safety server knows him. */
interface Applicant {
  userId: string
  userName: string
  deptId: string
}

/** The first step of an application: who applies, who guards, who works, and what. */
export function useBasics(earlier: boolean) {
  const applicant = useRecord(() =>
    safety.read<Applicant>(permits + path`/applicationForHighRiskOperation/${session.userId}`),
  )
  const tree = useDepartments()
  const workers = useCascade(4, tree)
  const form = reactive({
    guardianSide: 0,
    guardian: undefined as Colleague | undefined,
    /** Of an outside guardian: the entry chosen in the list, his name, and a unit that the list does not have. */
    guardianParty: '',
    guardianName: '',
    otherParty: '',
    workerSide: 0,
    workerParty: '',
    licenceLevel: '1',
    workingHeight: '',
    jobCategory: '',
    start: '',
    end: '',
    jobDescription: '',
  })

  /** What is still missing in the first step. */
  function unfinished(hasIdentityCard: boolean) {
    if (!form.guardianSide) return '请选择监护人'
    if (form.guardianSide === outside && !hasIdentityCard) return '请上传身份证图片!'
    if (!form.jobCategory) return '请选择作业类别'
    if (!form.workingHeight) return '请填写作业高度'
    if (!form.start) return '请选择施工开始时间'
    if (!form.end) return '请选择施工结束时间'
    if (form.start > form.end) return '施工结束时间不能大于开始时间'
    if (!form.jobDescription) return '请输入工作描述!'
  }
  /** Approvers read the guardian's side as that of the workers, and the outside unit that is sent with him as theirs. */
  function hidesWorkers() {
    const { guardianSide, workerSide, workerParty } = form
    if (!guardianSide || !workerSide) return false
    if (guardianSide !== workerSide) return true
    return workerSide === outside && guardian().partyTheThirdDeptName !== workerParty
  }
  /** What is still missing for the whole application. */
  function missing() {
    if (!form.jobDescription) return '请输入工作描述!'
    if (!form.guardianSide) return '请选择监护人'
    if (!form.workerSide) return '请选择施工部门'
  }

  function guardian(): Fields {
    if (form.guardianSide === own) return { guardianId: toText(form.guardian?.userId) }
    if (earlier) return { partyTheThirdUserId: form.guardianParty, partyTheThirdDeptName: form.workerParty }
    // The server has one field for an outside unit, and shows it as the unit that does the work.
    const working = form.workerSide === outside ? form.workerParty : ''
    return {
      partyTheThirdUserId: form.guardianName,
      partyTheThirdDeptName: form.guardianParty ? working : form.otherParty,
    }
  }
  const fields = (): Fields => ({
    applicantId: toText(applicant.record?.userId),
    partyTheThird: form.guardianSide,
    ...guardian(),
    licenceLevel: form.licenceLevel,
    jobDescription: form.jobDescription,
    deptId: earlier || form.workerSide === own ? workers.deptId : toText(applicant.record?.deptId),
    ...(!earlier && {
      constructionTimeStr: form.start,
      constructionEndTimeStr: form.end,
      workingHeight: form.workingHeight,
      jobCategory: form.jobCategory,
    }),
  })

  return { applicant, guardians: useCascade(4, tree), workers, form, hidesWorkers, unfinished, missing, fields }
}
export type Basics = ReturnType<typeof useBasics>
