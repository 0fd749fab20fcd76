import { main } from '@/core/backends'
import { useRecord } from '@/ui/records/record'
import type { MineCustomer } from '../records'

/** The service's own record of a mine. */
export const useCustomer = (cid: string) =>
  useRecord<MineCustomer>(
    () => main.read('app/customer/getById', { cid }, { bare: true }),
    (reply) => reply.object,
  )
