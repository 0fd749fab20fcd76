import { computed, ref } from 'vue'

/** An address of the web, or none: nothing else is ever loaded into a frame. */
export function webAddress(given: unknown) {
  const text = String(given ?? '')
  try {
    return /^https?:\/\//i.test(text) ? new URL(text) : undefined
  } catch {
    return undefined
  }
}
/** Browsers show no plain page inside a secure one. */
export const framable = (address: URL) => location.protocol !== 'https:' || address.protocol === 'https:'

/**
 * A page of another system in a frame. It works there as on its own site, and has no access to the app.
 *
 *     <iframe :key="frame.attempt" :src="address.href" :sandbox="frame.rights" @load="frame.loaded" />
 */
export function useOutsideFrame(address: () => URL | undefined) {
  const ledToUs = ref(false)
  /** On our own origin a page could reach into the app, from a frame that kept its origin as from a tab of its own. */
  const ours = computed(() => ledToUs.value || address()?.origin === location.origin)
  const rights = computed(
    () =>
      'allow-scripts allow-forms allow-modals allow-downloads allow-popups allow-popups-to-escape-sandbox' +
      (ours.value ? '' : ' allow-same-origin'),
  )
  const attempt = ref(0)
  const state = ref<'loading' | 'shown' | 'lost'>('loading')
  function load() {
    attempt.value++
    state.value = navigator.onLine ? 'loading' : 'lost'
  }
  load()

  function loaded({ target }: Event) {
    // Only a page of our own origin can be looked into: the address has led there.
    if (!ours.value && (target as HTMLIFrameElement).contentDocument?.URL.startsWith(location.origin)) {
      ledToUs.value = true
      load()
    } else state.value = 'shown'
  }
  return { ours, rights, attempt, state, load, loaded }
}
