import { reactive } from 'vue'

interface Wait {
  text: string
  /** Something is being saved: the window stays until the answer, for 15 seconds at most. */
  change: boolean
  since: number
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

export const changing = () => waits.some((wait) => wait.change && performance.now() - wait.since < 15_000)
