import type { Reply } from '@/core/backends'
import { useRecord } from '@/ui/records/record'

const opening: Reply<never, never> = { ok: true, lost: false, returnMessage: '' }

/**
 * For an office's page about one row of its list, where the page's record does not tell whether the row still waits. After
 * a change with an unknown outcome the list is read, and once the row is gone, the page only leads back (`Page`).
 */
export function useWaitingRow<T>(list: () => Promise<Reply<T, any>>, isIt: (row: T) => boolean) {
  let opened = false
  useRecord<T, { waits: boolean }>(
    async () => {
      if (opened) return list()
      opened = true
      return opening
    },
    (reply) => ({ waits: reply === opening || !!reply.beans?.some(isIt) }),
  )
}
