import { computed, onMounted, onUnmounted, type Ref, ref, shallowRef, watch } from 'vue'
import { at, type Layout } from './layout'

/** The window's size, cached, since reading it forces the browser to lay out the page. */
export const display = { width: innerWidth, height: innerHeight }
addEventListener('resize', () => Object.assign(display, { width: innerWidth, height: innerHeight }))

/**
 * Determines which rows and columns of a table are near the view. When sizes are corrected later, the row at the top of
 * the view stays where it is.
 */
export function useView(frame: Readonly<Ref<HTMLElement | null>>, layout: Readonly<Ref<Layout>>, start: () => number) {
  const top = ref(0)
  const bottom = ref(0)
  const left = ref(0)
  const right = ref(0)
  /** Copies of the layout's sizes, which change while it measures more rows. */
  const widths = shallowRef<number[]>([])
  const height = ref(0)
  const lefts = computed(() => {
    const starts = [start()]
    for (const width of widths.value) starts.push(starts.at(-1)! + width)
    return starts
  })
  /** The scroll position, updated by events, since reading it forces the browser to lay out the page. */
  const x = ref(0)
  let y = 0
  /** At first only what is in view is drawn, and its surroundings once that is on the screen. */
  let surroundings = 0

  /** Draws the rows in view, and those up to so many screens above and below. */
  function draw(above: number, below: number) {
    const { count, small, rowAt, measure } = layout.value
    top.value = small ? 0 : rowAt(y - display.height * above)
    bottom.value = small ? count : Math.min(rowAt(y + display.height * (1 + below)) + 1, count)
    measure(bottom.value)
  }
  function look() {
    const { count, small, columns, topOf } = layout.value
    height.value = topOf(count)
    if (String(widths.value) !== String(layout.value.widths)) widths.value = [...layout.value.widths]
    const beside = display.width * 0.25 * surroundings
    left.value = small ? 0 : at(lefts.value, x.value - beside)
    right.value = small ? columns.length : at(lefts.value, x.value + display.width + beside) + 1
  }
  // Rows are added half a screen at a time in the direction of scrolling: a single row each time would cost more, and a
  // whole screen would hold up the next frame.
  function scrolled() {
    // A table that is closed while it scrolls gets one more event.
    if (!frame.value) return
    const { count, topOf } = layout.value
    surroundings = 1
    const { scrollLeft, scrollTop, classList } = frame.value
    if (scrollLeft) classList.remove('upright')
    else if (scrollTop !== y) classList.add('upright')
    const down = scrollTop >= y
    x.value = scrollLeft
    y = scrollTop
    const endsAbove = top.value > 0 && topOf(top.value) > y - (down ? 0 : display.height * 0.2)
    const endsBelow = bottom.value < count && topOf(bottom.value) < y + display.height * (down ? 1.1 : 1)
    if (endsAbove || endsBelow) draw(down ? 0.1 : 1, down ? 0.5 : 0.1)
    look()
  }

  let pause: ReturnType<typeof setTimeout> | undefined
  function proceed() {
    if (!surroundings) {
      surroundings = 1
      draw(0.2, 0.15)
    } else if (!layout.value.proceed()) return
    look()
    pause = setTimeout(proceed, 10)
  }
  let moved = false
  watch(
    layout,
    (now, before) => {
      // A new page or another font size can change the heights above the view.
      const first = y > 0 && before ? before.rowAt(y) : 0
      if (first && now.rows[first] === before!.rows[first]) {
        now.measure(first)
        const more = now.topOf(first) - before!.topOf(first)
        moved = !!more && frame.value?.scrollTop === y
        if (moved) y += more
      }
      // The header of the page and the titles take at least 80 px of the screen.
      if (!before?.count) surroundings = 0
      draw(0.2 * surroundings, surroundings ? 0.15 : -80 / display.height)
      look()
      clearTimeout(pause)
      pause = setTimeout(proceed, 200)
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

  // The content of a slot or of HTML can be higher than calculated.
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
    // In the next frame: changing the table's height here would trigger the observer again.
    if (height.value !== layout.value.topOf(layout.value.count)) requestAnimationFrame(look)
  })
  // After a new layout the rows are observed again, since the observer reports only changes of size.
  watch(
    layout,
    () => {
      drawn.disconnect()
      for (const row of frame.value?.querySelectorAll('.table-body > tr') ?? []) drawn.observe(row)
    },
    { flush: 'post' },
  )
  onMounted(() => {
    frame.value!.addEventListener('scroll', scrolled, { passive: true })
    // The finger may push the table sideways.
    frame.value!.addEventListener('pointerdown', () => frame.value!.classList.remove('upright'))
    // Rotating the phone or closing the keyboard can uncover rows.
    addEventListener('resize', scrolled)
  })
  onUnmounted(() => {
    removeEventListener('resize', scrolled)
    clearTimeout(pause)
    drawn.disconnect()
  })

  return { top, bottom, left, right, widths, lefts, height, x, drawn }
}
