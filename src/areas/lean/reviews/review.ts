import { computed, reactive, ref, watch } from 'vue'
import { main, type Reply } from '@/core/backends'
import { session } from '@/core/session'
import { sameText, toText } from '@/core/values'
import { alert, toast } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'
import { type Loaded, useRecord } from '@/ui/records/record'
import { change, slow } from '../lookups'
import type { BacklogRow } from '../records'
import { type Review, scoreItems, useScoring } from './scoring'

/** The page's parameters: a report or proposal and its author; `audit` is 1 if the user has decided. */
export interface Reviewed {
  leanId: string
  empNo: string
  /** The author's name. */
  applicant: string
  /** The name of the report or proposal. */
  name?: string
  audit: number | string
}

/** Returns to the list, since there is nothing to decide any more. */
export async function leaveDecided(finish: ReturnType<typeof useWindow>['finish']) {
  await alert('该单据已经审批，无需再审！')
  void finish('', 'addtaryreturn')
}

/**
 * The user's review of a report or proposal, which he has to score or has scored. The reviewer of the level `confirms`
 * gives no scores.
 */
export function useReview(confirms?: number) {
  const { params, finish } = useWindow<Reviewed>()
  const { leanId: id, audit, name } = params
  const empNo = session.username
  const decided = sameText(audit, 1)

  const permission = useRecord(
    async (step): Promise<Reply<any, { level?: number; over?: boolean }>> => {
      const reply = await main.read<never, { level?: number }>('myBacklog/getLevel', { id, empNo, audit }, slow)
      // A refusal means that the user may only read.
      if (reply.lost || decided || reply.object?.level) return { ...reply, ok: !reply.lost }
      const page = { pageNumber: 1, limit: 10, empNo, motionName: name }
      const list = await step(() => main.read<BacklogRow>('myBacklog/getList', page, slow))
      return { ...list, object: { over: !list.beans?.some((row) => sameText(row.id, id)) } }
    },
    ({ object }) => ({ level: toText(object?.level), over: !!object?.over }),
  )
  // Not after a reload: then the page says that his decision has counted.
  watch(
    () => permission.record,
    (opened) => opened?.over && leaveDecided(finish),
    { once: true },
  )
  const level = computed(() => permission.record?.level ?? '')
  const scores = computed(() => !!level.value && !sameText(level.value, confirms))
  const scoring = useScoring()
  const comment = ref('')

  const stored = useRecord<Review>(() =>
    decided && scores.value ? main.read('leanketi/getScore', { id, level: level.value, empNo }, slow) : undefined,
  )
  watch(scores, stored.reload)
  const last = computed(() => (permission.known && decided && scores.value ? stored : permission))
  /** The records that the page waits for. */
  const loaded: Loaded = reactive({
    state: computed(() => last.value.state),
    known: computed(() => last.value.known),
    reload: () => last.value.reload(),
  })

  async function decide(action: string, fields: object, message: string) {
    // After a lost answer, the reloaded level shows whether the decision was made.
    const reply = await change(action, fields, { idempotent: true })
    if (reply.ok) void finish(message, 'addtaryreturn')
  }
  const noRight = '当前账号无审批权限,请联系管理员'
  return reactive({
    decided,
    level,
    scores,
    scoring,
    stored,
    comment,
    loaded,
    /** Approves with scores; `more` has further fields to send. */
    async agree(action: string, message: string, more: object = {}) {
      const missing = scoring.missing()
      if (level.value && missing) return toast(`${scoreItems[missing]}不能为空`)
      if (!level.value) return toast(noRight)
      if (!(await scoring.hasMedal())) return
      const total = { scoreSum: scoring.total, medal: scoring.medal }
      const fields = { ...scoring.scores, auditNote: comment.value, id, empNo, level: level.value, ...total, ...more }
      return decide(action, fields, message)
    },
    confirm: (action: string, message: string, fields: object) =>
      decide(action, { id, empNo, level: level.value, ...fields }, message),
    reject(action: string) {
      if ((!level.value || scores.value) && !comment.value.trim()) return toast('审批意见不能为空')
      return decide(action, { id, empNo, auditNote: comment.value }, '驳回成功')
    },
  })
}
