import { computed, reactive, ref } from 'vue'
import { main, newest } from '@/core/backends'
import { sum, toText } from '@/core/values'
import { useChoices } from '@/ui/fields/choices'
import { patient } from '../lookups'

/** What a reviewer scores, in the order in which the server counts the items. */
export const scoreItems = {
  cost: '成本降低',
  person: '人员缩减',
  hours: '减少工钱',
  safe: '安全',
  health: '卫生',
  quality: '质量',
  area: '减少面积',
  use: '利用度',
  original: '独创性',
  effort: '努力度',
}
type Item = keyof typeof scoreItems
const names = Object.keys(scoreItems) as Item[]

/** A review that was made; its scores stand under `COST` to `EFFORT`. */
export interface Review extends Record<string, unknown> {
  score: number | string
  GOLDMEDAL: number | string
  AUDIT_NOTE: string
}

/** The scores of a review, for `ScoreSection`. The server knows which points an item can get, and what a total earns. */
export function useScoring() {
  const scores = reactive(Object.fromEntries(names.map((name) => [name, ''])) as Record<Item, string>)
  const choices = names.map((name, at) =>
    useChoices(
      () => main.read('myBacklog/queryScoreList', { classId: name, selectId: at + 1 }, patient),
      'score',
      ({ score, note }) => `${score}分${note ? `　${note}` : ''}`,
      'opening',
    ),
  )
  const total = computed(() => sum(names, (name) => scores[name]))
  /** Belongs to its total: until that of a new one has come there is none. */
  const medal = ref<string>()
  const latest = newest()
  async function askMedal(waiting = false) {
    medal.value = undefined
    const reply = await latest(
      main.read<never, { MEDAL: number }>('myBacklog/queryMedal', { score: total.value }, { ...patient, waiting }),
    )
    if (reply?.ok) medal.value = toText(reply.object?.MEDAL)
  }
  return reactive({
    scores,
    choices,
    total,
    medal,
    askMedal,
    /** The first item without a score. */
    missing: () => names.find((name) => !scores[name]),
    /** Asks once more for a medal that did not come. */
    async hasMedal() {
      if (medal.value === undefined) await askMedal(true)
      return medal.value !== undefined
    },
  })
}
export type Scoring = ReturnType<typeof useScoring>
