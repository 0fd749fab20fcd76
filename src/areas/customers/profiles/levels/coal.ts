import { main } from '@/core/backends'
import type { Search } from '@/ui/fields/search'
import type { CoalCustomer } from '../records'

/** The ERP's coal customers: groups and mines in one list. */
export const coalCustomers = (title: string, limit: number): Search<CoalCustomer> => ({
  title,
  label: '煤矿名称：',
  columns: [
    { title: '序号', value: 'ORACLESTART' },
    { title: '煤矿名称', value: 'name' },
  ],
  paging: { limit },
  load: (coalName, page) =>
    main.read('customerRecordSub/getCoalInfo', { ...page, coalName }, { timeout: 150_000, waiting: false }),
})
export const picking = { take: 'confirm', keeps: true, placeholder: '点击选择客户名称' }
