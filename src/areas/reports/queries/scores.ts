import { reactive } from 'vue'
import { useWindow } from '@/phone/windows'
import type { Manager, Score } from './records'

export const lowest = 70
const names = ['g01', 'g02', 'g03', 'g04', 'g05', 'g06']
/** Schemes whose scores are checked before saving, with the number of their items. */
const checked: Record<string, number> = { '301': 6, '401': 5 }

/**
 * The scores of managers, stored or changed by the user. Changes stay until they are saved, also while another period or
 * scheme is shown; `keyOf` tells them apart.
 */
export function useScores(keyOf: (manager: Manager) => string) {
  const changed = reactive(new Map<string, Record<string, number>>())
  useWindow().mayLose(() => changed.size > 0 && '有打分还没有保存，离开后需要重新打分')
  const scoreOf = (manager: Manager, { scorename, score }: Score) =>
    changed.get(keyOf(manager))?.[scorename] ?? Number(score)

  /** The stored total, or the weighted sum after a score was changed. */
  function totalOf(manager: Manager) {
    if (!changed.has(keyOf(manager))) return manager.gsum
    const sum = (manager.scores ?? []).reduce((all, item) => all + (scoreOf(manager, item) || lowest) * item.rate, 0)
    return (sum / 100).toFixed(2)
  }
  return {
    scoreOf,
    totalOf,
    change(manager: Manager, { scorename }: Score, value: number) {
      changed.set(keyOf(manager), { ...changed.get(keyOf(manager)), [scorename]: value })
    },
    /** The fields to send, or the reason why they cannot be saved. */
    toSend(manager: Manager, scheme: string) {
      const all = names.map((name) => {
        const item = manager.scores?.find(({ scorename }) => scorename === name)
        return item ? scoreOf(manager, item) : ''
      })
      const needed = all.slice(0, checked[scheme] ?? 0)
      if (needed.includes(0)) return '打分项不能为0'
      if (needed.length && needed.every((score) => score === lowest)) return '打分项不能同时为70'
      const fields = Object.fromEntries(names.map((name, at) => [name, all[at]]))
      return { ...fields, ...(scheme === '401' && { g06: 0 }), sumScore: totalOf(manager) }
    },
    /** The manager as he is stored after a save. */
    saved(manager: Manager): Manager {
      const scores = manager.scores?.map((item) => ({ ...item, score: scoreOf(manager, item) }))
      const stored = { ...manager, gsum: totalOf(manager), scores }
      changed.delete(keyOf(manager))
      return stored
    },
  }
}
