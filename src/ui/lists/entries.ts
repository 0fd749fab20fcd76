import { reactive } from 'vue'

/**
 * What the user enters for the rows of a list, such as ticks and quantities, until it is saved. Entries are kept by the
 * key of the record, so that they survive a reload; unchanged values follow the server.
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
