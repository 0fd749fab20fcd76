import axe from 'axe-core'

/** What axe-core holds against a part of the screen by WCAG 2.2 AA: a line for each rule, with its first offender. */
export async function barriers(part: Element) {
  // Colours are judged as they end up, not while they fade in.
  for (const animation of document.getAnimations())
    if (animation.effect?.getComputedTiming().endTime !== Infinity) animation.finish()
  // Further rows of a list are the same again, and each costs as much as a small page.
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
