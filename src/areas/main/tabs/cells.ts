import type { useWindow } from '@/phone/windows'

/** A cell as the server's menu sends it. */
export interface ServerCell {
  id: string
  text: string
  /** Heading that it stands under. */
  group?: string
  /** Its page, relative to `view/`; missing where the function is not built yet. */
  url?: string
  butCode?: string
  butName?: string
}
export type Open = ReturnType<typeof useWindow>['open']
