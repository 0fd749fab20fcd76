import { afterEach, expect } from 'vitest'
import { clickAsScript } from '../build/quick-clicks.js'
import { closeApp } from './app'

// Tests run without animations.
const still = document.createElement('style')
still.textContent = `*, ::before, ::after { transition-duration: 0s !important; animation-duration: 0s !important; animation-delay: 0s !important }`
document.head.append(still)

// `finger.ts` has real taps.
clickAsScript()

// The app has to run in older browsers than this one.
for (const name of ['canParse', 'parse']) Reflect.deleteProperty(URL, name)
Reflect.deleteProperty(AbortSignal, 'any')

/** `VITE_TODAY=2027-01-01T00:20 npm test` runs the tests at another date, which must not break them. */
const today = import.meta.env.VITE_TODAY
if (today) {
  const Real = Date
  const ahead = new Real(today).getTime() - Real.now()
  globalThis.Date = class extends Real {
    constructor(...given: []) {
      super(...((given.length ? given : [Real.now() + ahead]) as []))
    }
    static override now = () => Real.now() + ahead
  } as DateConstructor
}

// A warning of Vue makes the test fail, since nobody would notice it in the output.
const warnings: string[] = []
const warn = console.warn
console.warn = (...texts) => {
  if (String(texts[0]).startsWith('[Vue warn]')) warnings.push(texts[0])
  warn(...texts)
}

afterEach(async () => {
  await closeApp()
  expect(warnings.splice(0)).toEqual([])
})
