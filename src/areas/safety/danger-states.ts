import type { Tone } from '@/ui/records/StateTag.vue'

/** A danger's `status`. */
export const dangerStatus = {
  confirmed: 1,
  removed: 2,
  accepted: 3,
  falseReport: 5,
  reported: 6,
  rejected: 7,
  appealed: 8,
} as const

/** The same as every list tells it. */
export const dangerStates: Record<string, { text: string; tone: Tone }> = {
  [dangerStatus.confirmed]: { text: '待整改', tone: 'warn' },
  [dangerStatus.removed]: { text: '待验收', tone: 'brand' },
  [dangerStatus.accepted]: { text: '已验收', tone: 'good' },
  [dangerStatus.falseReport]: { text: '误报', tone: 'plain' },
  [dangerStatus.reported]: { text: '待安全员确认', tone: 'warn' },
  [dangerStatus.rejected]: { text: '被驳回', tone: 'bad' },
  [dangerStatus.appealed]: { text: '上诉待确认', tone: 'warn' },
}
