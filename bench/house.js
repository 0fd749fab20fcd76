// The start and the windows.

/** Holds back what the app loads once its start is over, so that it can be told from the start itself. */
const holdIdle = () => (window.requestIdleCallback = (run) => void (window.whenIdle = run))

const loaded = () => {
  const all = [...performance.getEntriesByType('navigation'), ...performance.getEntriesByType('resource')]
  return all.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0) / 1000
}

async function openLogin(openPhone) {
  const phone = await openPhone()
  await phone.page.addInitScript(holdIdle)
  await phone.page.goto(phone.address)
  await phone.page.getByRole('button', { name: '登 录' }).waitFor()
  await phone.page.waitForLoadState('networkidle')
  return phone
}

/** Taps every cell of the menus that has a page; each opens over the last. Answers how long each took. */
async function openWindows(page, most) {
  for (const tab of ['审批', '业务']) await page.getByRole('button', { name: tab, exact: true }).click()
  await page.waitForLoadState('networkidle')
  return page.evaluate(async (most) => {
    const front = () => document.querySelector('#app > .window:not([inert])')
    const times = []
    for (const cell of document.querySelectorAll('.cell')) {
      const before = front()
      const start = performance.now()
      cell.click()
      const laidOut = () => front() !== before && front().querySelector('.header-title')
      while (!laidOut() && performance.now() - start < 1000) await new Promise(requestAnimationFrame)
      // A message instead of a page: not built yet.
      if (!laidOut()) {
        document.querySelector('.van-dialog__confirm')?.click()
        continue
      }
      await new Promise((done) => setTimeout(done))
      times.push(performance.now() - start)
      await new Promise((done) => setTimeout(done, 300))
      if (times.length === most) break
    }
    return times
  }, most)
}
async function closeWindows(page) {
  for (let back = page.locator('#app > .window:not([inert]) > .header .header-back'); await back.count();)
    await back.click()
}

export default [
  {
    what: 'first load of the login page, gzip',
    reach: '55 kB',
    async measure(openPhone) {
      const { page, close } = await openLogin(openPhone)
      const start = await page.evaluate(loaded)
      await page.evaluate(() => window.whenIdle())
      await page.waitForLoadState('networkidle')
      const idle = (await page.evaluate(loaded)) - start
      await close()
      return `${start.toFixed(1)} kB; ${idle.toFixed(1)} kB follow when it is idle`
    },
  },
  {
    what: 'script time until the login page is usable',
    reach: '120 ms',
    async measure(openPhone) {
      const times = []
      for (let i = 0; i < 5; i++) {
        const { metric, close } = await openLogin(openPhone)
        times.push((await metric('ScriptDuration')) * 1000)
        await close()
      }
      return `${times.toSorted((a, b) => a - b)[2].toFixed(0)} ms`
    },
  },
  {
    what: 'tap to a new page laid out, its code on the phone',
    reach: '80 ms',
    async measure(openPhone) {
      const { page, logIn, close } = await openPhone()
      await logIn()
      await openWindows(page, 20)
      // A new start, which finds the code where the last one left it.
      await page.reload()
      const times = (await openWindows(page, 20)).toSorted((a, b) => a - b)
      await close()
      const [middle, worst] = [times[times.length >> 1], times.at(-1)]
      return `${middle.toFixed(0)} ms; the slowest of ${times.length} pages ${worst.toFixed(0)} ms`
    },
  },
  {
    what: 'memory of 30 more open windows; left after closing them',
    reach: '3 MB; 0',
    async measure(openPhone) {
      const { page, logIn, memory, close } = await openPhone({ slower: 1 })
      await logIn()
      // Their code and what it keeps for good is not counted: it loads once.
      await openWindows(page, 30)
      await closeWindows(page)
      const before = await memory()
      const { length } = await openWindows(page, 30)
      const open = await memory()
      await closeWindows(page)
      const after = await memory()
      await close()
      const grown = (bytes) => `${((bytes - before) / 1e6).toFixed(2)} MB`
      return `${grown(open)} for ${length}; ${grown(after)}`
    },
  },
]
