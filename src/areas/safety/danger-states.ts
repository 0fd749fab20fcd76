import type { Tone } from '@/ui/records/StateTag.vue'

/** A danger's `status`, as every list tells it. */
export const dangerStates: Record<string, { text: string; tone: Tone }> = {
  1: { text: '待整改', tone: 'warn' },
  2: { text: '待验收', tone: 'brand' },
  3: { text: '已验收', tone: 'good' },
  5: { text: '误报', tone: 'plain' },
  6: { text: '待安全员确认', tone: 'warn' },
  7: { text: '被驳回', tone: 'bad' },
  8: { text: '上诉待确认', tone: 'warn' },
}
