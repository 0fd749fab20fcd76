import { reactive } from 'vue'

interface Wait {
  text: string
  /** Something is being saved: the window stays for the answer. */
  change: boolean
  since: number
  warned?: number
}

export const waits = reactive<Wait[]>([])

/** Covers the page against taps until the function it returns is called. */
export function startWaiting(text = '', change = false) {
  waits.push({ text, change, since: performance.now() })
  const wait = waits.at(-1)!
  return {
    tell: (news: string) => void (wait.text = news),
    end() {
      const at = waits.indexOf(wait)
      if (at >= 0) waits.splice(at, 1)
    },
  }
}

/** Why the user cannot go back now. After 15 seconds he may, if he presses again once he has read what it costs. */
export function mustStay() {
  const change = waits.find((wait) => wait.change)
  const now = performance.now()
  if (!change || now - (change.warned ?? -Infinity) < 4000) return
  if (now - change.since < 15_000) return '正在提交，请稍候'
  change.warned = now
  return '仍在提交，离开可能丢失填写的内容。再按一次返回离开'
}
