// The report of 2,000 rows with 12 columns and merged cells.
import { besideBare, besideReach, usual } from './measures.js'

/**
 * The network is slowed only after the login, so signing in still runs at full speed. The phone is
 * handed back open: the caller has to close it, as `fling` does.
 */
async function openReport(openPhone) {
  const phone = await openPhone()
  await phone.logIn()
  await phone.leaveWifi()
  await phone.page.getByRole('button', { name: '查询', exact: true }).click()
  await phone.page.getByText('销售明细表').click()
  return phone
}

/** How long each frame takes on the way to the report's end. */
async function fling(openPhone) {
  const { page, close } = await openReport(openPhone)
  await page.locator('[data-row]').first().waitFor()
  const frames = await page.evaluate(async () => {
    const table = document.querySelector('.table-frame')
    await new Promise((done) => setTimeout(done, 1000))
    const times = []
    let last = await new Promise(requestAnimationFrame)
    // Browsers may keep `scrollTop` as a fraction, so the sum can end just short of
    // `scrollHeight`. Without the tolerance of 1 px the loop might never finish.
    while (table.scrollTop + table.clientHeight < table.scrollHeight - 1) {
      table.scrollTop += 300
      const now = await new Promise(requestAnimationFrame)
      // Both values are the time stamps that the browser gives to frames. At 60 Hz a smooth step
      // counts about 16.7, and a skipped frame about 33.
      times.push(now - last)
      last = now
    }
    return times
  })
  await close()
  return frames
}

export default [
  {
    what: 'report of 2,000 rows on a 4G network: request to first screen laid out',
    reach: besideReach,
    measure: (openPhone) => besideBare(() => openReport(openPhone), 'getReportListInfo'),
  },
  {
    what: 'its usual frame, flung to the end at 300 px a frame',
    reach: '17 ms',
    measure: async (openPhone) => usual(await fling(openPhone)),
  },
  {
    what: 'its longest frame on that way',
    reach: '50 ms',
    measure: async (openPhone) => `${Math.max(...(await fling(openPhone))).toFixed(0)} ms`,
  },
]
