import { bidding } from '@/core/backends'
import { words } from '@/core/values'
import type { Column } from '@/ui/tables/table'
import type { PurchaseItem } from './records'

/** The items that a tender is to buy. */
export const readItems = (settingId?: string) =>
  bidding.read<PurchaseItem>('setting/getItemBySettingIdForApp', { settingId }, { method: 'POST', failure: false })
export const quantity: Column<PurchaseItem> = { title: '数量/单位', value: ({ NUM, dw }) => words`${NUM}(${dw})` }
