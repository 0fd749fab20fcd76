import { computed, onMounted, onUnmounted, type Ref, ref, shallowRef, watch } from 'vue'
import { at, type Layout } from './layout'

/** A table of no more cells than this is drawn whole. */
const few = 1000
/** Rows that come and go together while the table scrolls, so that slow scrolling mostly draws nothing. */
const step = 4

/**
 * Which rows and columns of a table are near the view of its frame. Whatever turns out about their sizes later,
 * the row at the top of the view stays where it is.
 */
export function useView(frame: Readonly<Ref<HTMLElement | null>>, layout: Readonly<Ref<Layout>>, start: () => number) {
  const top = ref(0)
  const bottom = ref(0)
  const left = ref(0)
  const right = ref(0)
  /** A layout learns its sizes bit by bit; these follow it. */
  const widths = shallowRef<number[]>([])
  const height = ref(0)
  const lefts = computed(() => {
    const starts = [start()]
    for (const width of widths.value) starts.push(starts.at(-1)! + width)
    return starts
  })
  /** How far the frame is scrolled. Asking the frame itself lays the page out, so only its events do. */
  const x = ref(0)
  let y = 0

  function look() {
    const { count, columns, rowAt, measure } = layout.value
    const whole = count * columns.length <= few
    top.value = whole ? 0 : Math.floor(rowAt(y - innerHeight * 0.3) / step) * step
    bottom.value = whole ? count : Math.min(Math.ceil((rowAt(y + innerHeight * 1.2) + 1) / step) * step, count)
    measure(bottom.value)
    height.value = layout.value.topOf(count)
    if (String(widths.value) !== String(layout.value.widths)) widths.value = [...layout.value.widths]
    left.value = whole ? 0 : at(lefts.value, x.value - innerWidth * 0.25)
    right.value = whole ? columns.length : at(lefts.value, x.value + innerWidth * 1.25) + 1
  }
  function scrolled() {
    x.value = frame.value!.scrollLeft
    y = frame.value!.scrollTop
    look()
  }

  let pause: ReturnType<typeof setTimeout> | undefined
  function proceed() {
    if (!layout.value.proceed()) return
    look()
    pause = setTimeout(proceed, 10)
  }
  let moved = false
  watch(
    layout,
    (now, before) => {
      // A further page, or other letters, may change the rows above the view.
      const first = y > 0 && before ? before.rowAt(y) : 0
      if (first && now.rows[first] === before!.rows[first]) {
        now.measure(first)
        const more = now.topOf(first) - before!.topOf(first)
        moved = !!more && frame.value?.scrollTop === y
        if (moved) y += more
      }
      look()
      clearTimeout(pause)
      if (now.heights.length < now.count) pause = setTimeout(proceed, 100)
    },
    { immediate: true },
  )
  watch(
    layout,
    () => {
      if (moved) frame.value!.scrollTop = y
      moved = false
    },
    { flush: 'post' },
  )

  // What a slot or markup draws may be higher than was reckoned.
  const drawn = new ResizeObserver((entries) => {
    const first = layout.value.rowAt(y)
    let above = 0
    for (const { target, contentRect } of entries) {
      if (!contentRect.height) continue
      const index = Number((target as HTMLElement).dataset.row)
      const more = layout.value.correct(index, contentRect.height)
      if (index < first) above += more
    }
    if (above) frame.value!.scrollTop += above
    // Not within this round of measuring, which the frame's new height would start again.
    if (height.value !== layout.value.topOf(layout.value.count)) requestAnimationFrame(look)
  })
  // A new layout knows nothing of that yet, and a row that keeps its size would not tell it again.
  watch(
    layout,
    () => {
      drawn.disconnect()
      for (const row of frame.value?.querySelectorAll('.table-body > tr') ?? []) drawn.observe(row)
    },
    { flush: 'post' },
  )
  onMounted(() => frame.value!.addEventListener('scroll', scrolled, { passive: true }))
  onUnmounted(() => {
    clearTimeout(pause)
    drawn.disconnect()
  })

  return { top, bottom, left, right, widths, lefts, height, x, drawn }
}
