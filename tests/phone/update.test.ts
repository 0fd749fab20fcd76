import { expect, test, vi } from 'vitest'
import { keepUpToDate } from '@/phone/outside/update'
import { startApp } from '../app'
import { away } from '../hands'

// `built/deployed.test.ts` shows how a new build arrives. Here, a reload would end the test.
test('a new build waits while somebody signs in or has a page open, and until a notification has opened its page', async () => {
  const copy = { active: 'old', waiting: { postMessage: vi.fn() }, update: async () => {} }
  const worker = navigator.serviceWorker
  vi.spyOn(worker, 'register').mockResolvedValue(copy as unknown as ServiceWorkerRegistration)
  vi.spyOn(worker, 'ready', 'get').mockResolvedValue(copy as unknown as ServiceWorkerRegistration)
  await keepUpToDate('/sw.js', 'main')
  const now = '2026-03-02T08:00'
  const decided = () => new Promise((done) => setTimeout(done, 600))

  for (const start of [{ as: '', page: 'login' }, { page: 'count/zcmx' }]) {
    await startApp({ ...start, now })
    copy.active = 'old'
    away(60)
    expect(copy.waiting.postMessage).not.toHaveBeenCalled()
    copy.active = 'new'
    away(60)
    await decided()
  }
  await startApp({ page: 'main', now })
  away(60)
  worker.dispatchEvent(new MessageEvent('message', { data: { event: 'tap' } }))
  await decided()
  vi.restoreAllMocks()
})
