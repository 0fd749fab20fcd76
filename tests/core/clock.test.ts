import { afterEach, expect, test, vi } from 'vitest'
import { cdp } from 'vitest/browser'
import { dayFromNow, dayTime, firstOfMonth } from '@/core/clock'
import { acToday } from '@/core/helpers'
import { startApp } from '../app'
import { field } from '../hands'

const travel = (timezoneId: string) => cdp().send('Emulation.setTimezoneOverride', { timezoneId })
afterEach(async () => {
  vi.useRealTimers()
  await travel('')
})

test.each([
  ['America/Los_Angeles', '2026-03-01T02:00:00Z', '2026-03-01 10:00', '2026-02-28'],
  ['America/Los_Angeles', '2026-03-08T09:59:00Z', '2026-03-08 17:59', '2026-03-08'],
  ['Pacific/Auckland', '2026-02-28T12:00:00Z', '2026-02-28 20:00', '2026-03-01'],
  ['Asia/Shanghai', '2026-02-28T16:00:00Z', '2026-03-01 00:00', '2026-03-01'],
])('in %s at %s, the company has its own day', async (zone, now, time, phoneDay) => {
  await travel(zone)
  await startApp({ page: 'service/checkoutRep', now })
  const today = time.slice(0, 10)
  await expect.element(field('退宿时间')).toHaveValue(today)
  expect([dayTime().slice(0, 16), dayFromNow(0), firstOfMonth()]).toEqual([time, today, `${today.slice(0, 8)}01`])
  expect(acToday(phoneDay)).toBe(true)
})
