import createPurifier from 'dompurify'

// The one way in for markup that a server wrote. What is not listed here does not reach a page.
const tags =
  `a abbr b big blockquote br caption center cite code col colgroup dd del div dl dt em figcaption figure font
  h1 h2 h3 h4 h5 h6 hr i img ins li mark ol p pre q s small span strike strong sub sup table tbody td tfoot th thead tr
  tt u ul`.split(/\s+/)
const attributes = `align alt bgcolor border cellpadding cellspacing class color colspan data-arguments data-call face
  height href role rowspan size span src start style tabindex title valign width`.split(/\s+/)
/** The classes that pages know in it; any other could take the app's own styles, as `window` or `header` would. */
const classes = ['tip', 'deleteSpan', 'text-four']
/** Styles of text and boxes; nothing that leaves its place or fetches a file. */
const styles =
  /^(color|background-color|font|line-height|letter-spacing|text|vertical-align|white-space|word|width|max-width|min-width|height|max-height|min-height|padding|margin|border|list-style-type|display|float|clear)/

/** The first call that asks something of the page: `event.stopPropagation(); downFile('…')`. */
const firstCall = /\b(?!(?:void|if|return|confirm|stopPropagation|preventDefault)\b)([A-Za-z_]\w*)\s*\(([\s\S]*)\)/

/** Reads `downFile('…', '…')` as data: the name of the call and its texts and numbers. */
function readCall(script: string | null | undefined) {
  const [, name, rest] = firstCall.exec(script ?? '') ?? []
  if (!name) return
  const values = rest!.matchAll(/'((?:\\.|[^'\\])*)'|"((?:\\.|[^"\\])*)"|(-?\d+(?:\.\d+)?)/g)
  return { name, values: [...values].map(([, a, b, number]) => (a ?? b ?? number)!.replace(/\\(.)/g, '$1')) }
}

/**
 * Handlers are renamed before the browser parses them, which reports each one as a breach of the content policy.
 * One that slips through is only reported: it is read and taken away all the same.
 */
const renameHandlers = (html: string) =>
  html.replace(/<[a-z](?:[^<>"']|"[^"]*"|'[^']*')*>/gi, (tag) =>
    tag.replace(/"[^"]*"|'[^']*'|\bon[a-z]+(?=\s*=)/gi, (part) => (/^["']/.test(part) ? part : `data-${part}`)),
  )

/** A browser runs what follows `javascript:` with its percent signs decoded. */
function scriptIn(link: string | null) {
  const [, script] = /^\s*javascript:([\s\S]*)/i.exec(link ?? '') ?? []
  try {
    return script && decodeURIComponent(script)
  } catch {
    return script
  }
}

const purifier = createPurifier(window)
/** A form's fields stand in for its methods, and it is taken away anyhow. */
const isForm = (node: Node) => node instanceof HTMLFormElement

purifier.addHook('beforeSanitizeAttributes', (node) => {
  if (!(node instanceof Element) || isForm(node)) return
  // Only what stands in a handler or a javascript: link becomes a call.
  for (const name of ['data-call', 'data-arguments', 'role', 'tabindex']) node.removeAttribute(name)
  const handler = node.getAttribute('data-onclick') ?? node.getAttribute('onclick')
  const call = readCall(handler) ?? readCall(scriptIn(node.getAttribute('href')))
  if (!call) return
  node.removeAttribute('href')
  node.setAttribute('data-call', call.name)
  // Encoded, because a value with "-->" in it would be taken for an attack.
  node.setAttribute('data-arguments', encodeURIComponent(JSON.stringify(call.values)))
  node.setAttribute('role', 'button')
  node.setAttribute('tabindex', '0')
})

purifier.addHook('afterSanitizeAttributes', (node) => {
  if (!(node instanceof HTMLElement) || isForm(node)) return
  const known = classes.filter((name) => node.classList.contains(name))
  if (known.length) node.className = known.join(' ')
  else node.removeAttribute('class')
  const { style } = node
  for (const name of Array.from(style))
    if (!styles.test(name) || /url\(/i.test(style.getPropertyValue(name))) style.removeProperty(name)
  if (node.hasAttribute('href')) {
    node.setAttribute('target', '_blank')
    node.setAttribute('rel', 'noopener noreferrer')
  }
})

purifier.setConfig({
  ALLOWED_TAGS: tags,
  ALLOWED_ATTR: attributes,
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
})
export const cleanMarkup = (html: unknown) => purifier.sanitize(renameHandlers(String(html ?? '')))
