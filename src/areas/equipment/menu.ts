import { page } from '@/phone/windows'
import type { PageCell } from '@/ui/menus/MenuPage.vue'

/** A menu page whose cells name their pages from `service/equipment/` on. */
export const menu = (title: string, ...cells: PageCell[]) =>
  page(() => import('@/ui/menus/MenuPage.vue'), {
    title,
    cells: cells.map((cell) => ({ ...cell, path: `service/equipment/${cell.path}` })),
  })
