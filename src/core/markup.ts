import createPurifier from 'dompurify'
import { isFile } from './addresses'

// Sanitises HTML from the servers: only the tags, attributes and styles listed here reach a page.
const tags =
  `a abbr b big blockquote br caption center cite code col colgroup dd del div dl dt em figcaption figure font
  h1 h2 h3 h4 h5 h6 hr i img ins li mark ol p pre q s small span strike strong sub sup table tbody td tfoot th thead tr
  tt u ul`.split(/\s+/)
const attributes = `align alt bgcolor border cellpadding cellspacing class color colspan data-arguments data-call face
  height href role rowspan size span src start style tabindex title valign width`.split(/\s+/)
/** Other classes are removed: the app's own styles would apply to them. */
const classes = ['tip', 'deleteSpan', 'text-four']
/** Styles of text and boxes, but none that positions an element. */
const styles =
  /^(color|background-color|font|line-height|letter-spacing|text|vertical-align|white-space|word|width|max-width|min-width|height|max-height|min-height|padding|margin|border(?!-image)|list-style-type|display|float|clear)/
/** Plain values and colours: any other function, and a variable, whose value reads as empty, could load a file. */
const plainValue = /^([^()]|\brgba?\([^()]*\))+$/

/** The first function call in a handler that is meant for the page, as in `event.stopPropagation(); downFile('…')`. */
const firstCall = /\b(?!(?:void|if|return|confirm|stopPropagation|preventDefault)\b)([A-Za-z_]\w*)\s*\(([\s\S]*)\)/

/** Parses `downFile('…', '…')` into the function's name and its arguments; the script is never run. */
function readCall(script: string | null | undefined) {
  const [, name, rest] = firstCall.exec(script ?? '') ?? []
  if (!name) return
  const values = rest!.matchAll(/'((?:\\.|[^'\\])*)'|"((?:\\.|[^"\\])*)"|(-?\d+(?:\.\d+)?)/g)
  return { name, values: [...values].map(([, a, b, number]) => (a ?? b ?? number)!.replace(/\\(.)/g, '$1')) }
}

/**
 * Renames inline handlers such as `onclick` before the browser parses the HTML, since it reports each one as a
 * violation of the Content Security Policy. The purifier removes those that are missed here.
 */
const renameHandlers = (html: string) =>
  html.replace(/<[a-z](?:[^<>"']|"[^"]*"|'[^']*')*>/gi, (tag) =>
    tag.replace(/"[^"]*"|'[^']*'|\bon[a-z]+(?=\s*=)/gi, (part) => (/^["']/.test(part) ? part : `data-${part}`)),
  )

/** The script in a `javascript:` link, which browsers URL-decode before they run it. */
function scriptIn(link: string | null) {
  const [, script] = /^\s*javascript:([\s\S]*)/i.exec(link ?? '') ?? []
  try {
    return script && decodeURIComponent(script)
  } catch {
    return script
  }
}

const purifier = createPurifier(window)
/** Forms are skipped, since a field can shadow their methods; the purifier removes them. */
const isForm = (node: Node) => node instanceof HTMLFormElement

purifier.addHook('beforeSanitizeAttributes', (node) => {
  if (!(node instanceof Element) || isForm(node)) return
  // The server must not set these attributes itself.
  for (const name of ['data-call', 'data-arguments', 'role', 'tabindex']) node.removeAttribute(name)
  const handler = node.getAttribute('data-onclick') ?? node.getAttribute('onclick')
  const call = readCall(handler) ?? readCall(scriptIn(node.getAttribute('href')))
  if (!call) return
  node.removeAttribute('href')
  node.setAttribute('data-call', call.name)
  // Encoded, since the purifier removes attributes that contain "-->".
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
    if (!styles.test(name) || !plainValue.test(style.getPropertyValue(name))) style.removeProperty(name)
  for (const name of ['src', 'href']) {
    const address = node.getAttribute(name)
    if (address !== null && !isFile(address, { sent: name === 'href' })) node.removeAttribute(name)
  }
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
