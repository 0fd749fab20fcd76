import type { useWindow } from '@/phone/windows'

/** A cell of the server's menu. */
export interface ServerCell {
  id: string
  text: string
  /** Heading of its group. */
  group?: string
  /** Its page, relative to `view/`; missing if there is none yet. */
  url?: string
  butCode?: string
  butName?: string
}
export type Open = ReturnType<typeof useWindow>['open']
