import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

const example = readFileSync('.env.example', 'utf8')
const namesIn = (text: string) => text.match(/^VITE_\w+/gm)!
/** Without these, customers would get contracts with empty clauses, and employees dead buttons. */
export const needed = namesIn(example.split('━━ Optional')[0]!)

/** The app is served over https, where browsers load nothing over http. */
const address = /^https:\/\/[^\s/]/
const forms: [names: RegExp, form: RegExp, told: string][] = [
  [/_(CASHIER|WEIXIN|OLD_HANDBOOK|DISTRIBUTION)$/, address, 'must begin with https://'],
  [
    /_SIGN_IN$/,
    /^https?:\/\/\S+ \/\S+$/,
    'must be an address with http:// or https://, a blank, and a path like /event-sign/sign',
  ],
]

function faults(values: Record<string, string>) {
  const missing = needed.filter((name) => !values[name]?.trim())
  const malformed = Object.entries(values).flatMap(([name, value]) =>
    forms.filter(([names, form]) => names.test(name) && !form.test(value)).map(([, , told]) => `${name} ${told}`),
  )
  return [...missing.map((name) => `${name} is missing`), ...malformed]
}

let values: Record<string, string> = {}
/**
 * Checks the settings of a build (`.env.example`), and writes them into the page, where `core/settings.ts` reads them: in
 * a script, a changed phone number would rename all files that import it, and phones would download them anew.
 */
export const settings: Plugin = {
  name: 'settings',
  configResolved({ env, mode, command }) {
    values = Object.fromEntries(
      namesIn(example)
        .filter((name) => env[name])
        .map((name) => [name, env[name]]),
    )
    const found = mode === 'deploy' && command === 'build' ? faults(values) : []
    if (found.length) throw new Error(`Settings in .env.deploy (see .env.example):\n  ${found.join('\n  ')}\n`)
  },
  transformIndexHtml: () => [
    {
      tag: 'script',
      attrs: { id: 'settings', type: 'application/json' },
      children: JSON.stringify(values).replaceAll('<', '\\u003c'),
      injectTo: 'body',
    },
  ],
}
