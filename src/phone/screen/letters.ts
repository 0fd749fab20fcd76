import { onMounted, onUnmounted } from 'vue'

/** The phone's font size setting enlarges letters, but not `em`. `--letter` is their real width, for columns of labels. */
export function useLetterWidth() {
  const probe = document.createElement('div')
  probe.style.cssText = 'position: fixed; top: 0; width: 1em; line-height: 1; visibility: hidden'
  probe.textContent = '0'
  let last = '1.00'
  const observer = new ResizeObserver(([entry]) => {
    const { width, height } = entry!.contentRect
    const times = (height / width || 1).toFixed(2)
    if (times !== last) document.documentElement.style.setProperty('--letter', `${(last = times)}em`)
  })
  onMounted(() => observer.observe(document.body.appendChild(probe)))
  onUnmounted(() => {
    observer.disconnect()
    probe.remove()
  })
}
