import { computed, reactive, ref } from 'vue'
import { main, newest } from '@/core/backends'
import { sum, toText } from '@/core/values'
import { useChoices } from '@/ui/fields/choices'
import { quiet, slow } from '../lookups'

/** The scored items, in the order of the server's `selectId`. */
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

/** A stored review, with its scores in `COST` to `EFFORT`. */
export interface Review extends Record<string, unknown> {
  score: number | string
  GOLDMEDAL: number | string
  AUDIT_NOTE: string
}

/** The scores of a review, for `ScoreSection`. The points of an item and the medals for a total come from the server. */
export function useScoring() {
  const scores = reactive(Object.fromEntries(names.map((name) => [name, ''])) as Record<Item, string>)
  const choices = names.map((name, at) =>
    useChoices(
      () => main.read('myBacklog/queryScoreList', { classId: name, selectId: at + 1 }, quiet),
      'score',
      ({ score, note }) => `${score}分${note ? `　${note}` : ''}`,
      'opening',
    ),
  )
  const total = computed(() => sum(names, (name) => scores[name]))
  /** The medals for the current total; undefined until they have loaded. */
  const medal = ref<string>()
  const latest = newest()
  async function loadMedal(waiting = false) {
    medal.value = undefined
    const reply = await latest(
      main.read<never, { MEDAL: number }>('myBacklog/queryMedal', { score: total.value }, { ...slow, waiting }),
    )
    if (reply?.ok) medal.value = toText(reply.object?.MEDAL)
  }
  return reactive({
    scores,
    choices,
    total,
    medal,
    loadMedal,
    /** The first item without a score. */
    missing: () => names.find((name) => !scores[name]),
    /** Loads the medals again if that has failed. */
    async hasMedal() {
      if (medal.value === undefined) await loadMedal(true)
      return medal.value !== undefined
    },
  })
}
export type Scoring = ReturnType<typeof useScoring>
