import { reactive } from 'vue'

/**
 * What the user enters beside the rows of a list until it is saved, such as ticks and quantities. Only what he changed
 * is kept, by the record's key, so a reload takes nothing from him; the rest shows as the server told it last.
 *
 *     const { changes, of, enter } = useRowEntries((bill) => bill.BILL_NO, (bill) => ({ ticked: false, fee: bill.BID_MONEY }))
 *     of(bill).fee; enter(bill, { fee: '50' }); changes.delete(bill.BILL_NO)
 */
export function useRowEntries<T, E extends object>(key: (row: T) => string, stored: (row: T) => E) {
  const changes = reactive(new Map<string, Partial<E>>()) as Map<string, Partial<E>>
  const of = (row: T): Readonly<E> => ({ ...stored(row), ...changes.get(key(row)) })
  function enter(row: T, entered: Partial<E>) {
    const was = stored(row)
    const differing = Object.entries({ ...changes.get(key(row)), ...entered }).filter(
      ([name, value]) => value !== was[name as keyof E],
    )
    if (differing.length) changes.set(key(row), Object.fromEntries(differing) as Partial<E>)
    else changes.delete(key(row))
  }
  return { changes, of, enter }
}
