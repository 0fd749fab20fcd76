import { afterEach, expect } from 'vitest'
import { closeApp } from './app'

// Movement costs the tests time and shows them nothing.
const still = document.createElement('style')
still.textContent = `*, ::before, ::after { transition-duration: 0s !important; animation-duration: 0s !important; animation-delay: 0s !important }`
document.head.append(still)

// What Vue warns of is a fault that nobody would see among passing tests.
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
