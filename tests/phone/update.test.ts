import { expect, test, vi } from 'vitest'
import { keepUpToDate } from '@/phone/outside/update'
import { findWindow, goBack, openWindow } from '@/phone/windows'
import { startApp } from '../app'

test('a newer app waits while a page is open, and takes over when the user returns to none', async () => {
  const copy = { waiting: { postMessage: vi.fn() }, update: vi.fn(async () => {}) }
  vi.spyOn(navigator.serviceWorker, 'register').mockResolvedValue(copy as unknown as ServiceWorkerRegistration)
  const hidden = vi.spyOn(document, 'hidden', 'get')
  const away = (minutes: number) => {
    for (const isHidden of [true, false]) {
      hidden.mockReturnValue(isHidden)
      document.dispatchEvent(new Event('visibilitychange'))
      vi.setSystemTime(Date.now() + minutes * 60_000)
    }
  }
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
