import { expect, test, vi } from 'vitest'
import { keepUpToDate } from '@/phone/outside/update'
import { findWindow, goBack, openWindow } from '@/phone/windows'
import { startApp } from '../app'
import { away } from '../hands'

test('a newer app takes over while the user is away, and never while a page is open', async () => {
  const copy = { active: 'old', waiting: { postMessage: vi.fn() }, update: vi.fn(async () => {}) }
  vi.spyOn(navigator.serviceWorker, 'register').mockResolvedValue(copy as unknown as ServiceWorkerRegistration)
  await startApp({ page: 'main', now: '2026-03-02T08:00' })
  await keepUpToDate('/sw.js', ['login', 'main'])
  openWindow('count/zcmx')
  away(60)
  expect(copy.update).toHaveBeenCalledOnce()
  expect(copy.waiting.postMessage).not.toHaveBeenCalled()
  await goBack(findWindow('count/zcmx'))
  away(1)
  expect(copy.waiting.postMessage).toHaveBeenCalledWith({ type: 'SKIP_WAITING' })
  // The page that is open now would be lost by a reload, which would end this test, too.
  copy.active = 'new'
  openWindow('count/zcmx')
  away(60)
  expect(copy.update).toHaveBeenCalledTimes(2)
  vi.restoreAllMocks()
})
