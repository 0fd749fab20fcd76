import { computed, watch } from 'vue'
import { markStale } from '@/core/freshness'
import { useWindow } from '@/phone/windows'

/**
 * True once the page's record no longer waits for this user, because he or somebody else has handled it. The list that
 * he came from is then outdated too, and reloads.
 */
export function useHandled(is: () => boolean) {
  const { self } = useWindow()
  const handled = computed(is)
  watch(handled, (now) => now && markStale({ except: self }))
  return handled
}
