import { expect, test, vi } from 'vitest'
import { keepUpToDate } from '@/phone/outside/update'
import { findWindow, goBack, openWindow } from '@/phone/windows'
import { startApp } from '../app'
import { away } from '../hands'

test('a newer app waits while a page is open, and takes over when the user returns to none', async () => {
  const copy = { waiting: { postMessage: vi.fn() }, update: vi.fn(async () => {}) }
  vi.spyOn(navigator.serviceWorker, 'register').mockResolvedValue(copy as unknown as ServiceWorkerRegistration)
  await startApp({ page: 'main', now: '2026-03-02T08:00' })
  await keepUpToDate('/sw.js', ['login', 'main'])
  openWindow('count/zcmx')
  away(60)
  expect(copy.update).toHaveBeenCalledOnce()
  await goBack(findWindow('count/zcmx'))
  away(1)
  expect(copy.waiting.postMessage).not.toHaveBeenCalled()
  away(60)
  expect(copy.waiting.postMessage).toHaveBeenCalledWith({ type: 'SKIP_WAITING' })
  vi.restoreAllMocks()
})
