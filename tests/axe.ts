import axe from 'axe-core'

/** The violations of WCAG 2.2 AA that axe-core finds in an element: one line for each rule, with the first example. */
export async function barriers(part: Element) {
  // Ends all animations, since colours are checked.
  for (const animation of document.getAnimations())
    if (animation.effect?.getComputedTiming().endTime !== Infinity) animation.finish()
  // Only the first rows of a list are checked, to save time.
  const exclude = [...part.querySelectorAll('article:nth-of-type(n + 5), tbody tr:nth-child(n + 5)')]
  const { violations } = await axe.run(
    { include: [part], exclude },
    {
      runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
      resultTypes: ['violations'],
      selectors: false,
      iframes: false,
      preload: false,
    },
  )
  return violations.map(
    ({ id, nodes: [first] }) => `${id}: ${first!.html.slice(0, 160)} ${first!.any[0]?.message ?? ''}`,
  )
}
