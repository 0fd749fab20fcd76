import { computed, onUnmounted, ref, useTemplateRef } from 'vue'

/** Parses an http or https address; others, such as `javascript:`, must not be loaded into a frame. */
export function webAddress(given: unknown) {
  const text = String(given ?? '')
  try {
    return /^https?:\/\//i.test(text) ? new URL(text) : undefined
  } catch {
    return undefined
  }
}
/** Browsers show no http page inside an https page. */
export const framable = (address: URL) => location.protocol !== 'https:' || address.protocol === 'https:'

/**
 * Shows a page of another system in a frame, without access to the app.
 *
 *     <iframe :key="attempt" ref="frame" :src="address.href" :sandbox="rights" @load="loaded" />
 */
export function useOutsideFrame(address: () => URL | undefined) {
  const ledToUs = ref(false)
  /** The page is on the app's own origin. The frame then takes that origin from it, or it could access the app. */
  const ours = computed(() => ledToUs.value || address()?.origin === location.origin)
  const rights = computed(
    () =>
      'allow-scripts allow-forms allow-modals allow-downloads allow-popups allow-popups-to-escape-sandbox' +
      (ours.value ? '' : ' allow-same-origin'),
  )
  const frame = useTemplateRef<HTMLIFrameElement>('frame')
  const attempt = ref(0)
  const state = ref<'loading' | 'shown' | 'lost'>('loading')
  let timeout: ReturnType<typeof setTimeout>
  function load() {
    clearTimeout(timeout)
    attempt.value++
    state.value = navigator.onLine ? 'loading' : 'lost'
    // Safari does not tell that a page cannot be reached: its frame keeps the empty document that it began with.
    timeout = setTimeout(() => {
      if (state.value === 'loading' && frame.value?.contentDocument) state.value = 'lost'
    }, 20_000)
  }
  load()
  onUnmounted(() => clearTimeout(timeout))

  function loaded() {
    // The document can be read only if the address has redirected to our own origin.
    if (!ours.value && frame.value?.contentDocument?.URL.startsWith(location.origin)) {
      ledToUs.value = true
      load()
    } else state.value = 'shown'
  }
  return { frame, ours, rights, attempt, state, load, loaded }
}
