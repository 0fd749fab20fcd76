import { toAmount, toText } from '@/core/values'
import type { Tone } from '@/ui/records/StateTag.vue'
import type { Filter } from '../lists'

export const states = { filed: 1, passed: 2, rejected: 3, arrived: 4, solved: 5, returned: 6, shipped: 7, reported: 8 }

type Words = Record<string, string>
/** The names of the states of a repair request in filters and lookups. */
export const lookupWords: Words = {
  1: '已上报',
  2: '已通过',
  3: '已拒绝',
  4: '已到场',
  5: '已解决',
  6: '已返厂',
  7: '已发运',
  8: '已反馈',
}
export const engineerWords: Words = { ...lookupWords, 1: '未响应', 2: '已响应' }
export const caseWords: Words = { ...lookupWords, 1: '已提交' }

/** The result of the audit; empty while the request is waiting. */
export function outcomeOf(state: unknown) {
  if (toAmount(state) === states.rejected) return '已拒绝'
  return toAmount(state) >= states.passed ? '已通过' : ''
}

const tones: Record<string, Tone> = { 1: 'warn', 3: 'bad', 5: 'good', 7: 'good' }
/** The tag of a card; a state without a name has none. */
export const stateTag = (words: Words, state: unknown) => ({
  tag: words[toText(state)],
  tone: tones[toText(state)] ?? 'brand',
})

/** The states in the order in which a request passes them, from `first` on. */
export const stateFilter = (first = states.filed): Filter => ({
  name: 'state',
  label: '状态：',
  choices: [1, 2, 3, 4, 8, 5, 6, 7]
    .filter((state) => state >= first)
    .map((state) => ({ value: String(state), text: lookupWords[state]! })),
})
