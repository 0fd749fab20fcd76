import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { toService } from '@/core/service-tab'
import { closeWindow, openWindow, type PhoneWindow, windows } from '@/phone/windows'
import { startApp } from '../app'

const open = (path: string, opener?: PhoneWindow) =>
  openWindow(path, {}, { opener, load: async () => ({ default: () => h('p', path) }) })
const ids = () => windows.filter((w) => !w.parent).map(({ id }) => id)

test('work that ends at the service tab closes the pages that led to it, and no form beside them', async () => {
  await startApp({ page: 'main' })
  const main = windows[0]!
  const shown = vi.fn()
  main.handlers.set('showTab', new Set([shown]))
  const form = open('report', main)
  // A push message has opened the shift over a report that is being filled in.
  const shift = open('shift')
  toService(open('hand-over', shift))
  expect([ids(), shown.mock.calls.length]).toEqual([['main', 'report'], 0])

  // If the page was left before the answer arrived, nothing else closes.
  const late = open('hand-over', form)
  closeWindow(late)
  toService(late)
  expect(ids()).toEqual(['main', 'report'])

  toService(open('hand-over', form))
  expect([ids(), shown.mock.calls]).toEqual([['main'], [['tab-webview-service']]])
})
