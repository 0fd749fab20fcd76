// The start and the windows.
import { usual } from './measures.js'

/** Holds back what the app loads once its start is over, so that it can be told from the start itself. */
const holdIdle = () => (window.requestIdleCallback = (run) => void (window.whenIdle = run))

const loaded = () => {
  const all = [...performance.getEntriesByType('navigation'), ...performance.getEntriesByType('resource')]
  return all.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0) / 1000
}

/** Notes when a tap would reach the first field, and more of the form is seen than of the start picture. */
function watchForm() {
  function usable() {
    const field = document.querySelector('[autocomplete=username]')
    if (!field) return false
    const { x, y, width, height } = field.getBoundingClientRect()
    const splash = document.getElementById('splash')
    const seen = !splash || getComputedStyle(splash).opacity < 0.5
    return seen && document.elementFromPoint(x + width / 2, y + height / 2) === field
  }
  window.usable = (async () => {
    while (!usable()) await new Promise(requestAnimationFrame)
    return performance.now()
  })()
}

async function openLogin(openPhone) {
  const phone = await openPhone()
  await phone.page.addInitScript(holdIdle)
  const scripts = await phone.watchScripts()
  await phone.page.goto(phone.address)
  await phone.page.getByRole('button', { name: '登 录' }).waitFor()
  const usable = await scripts()
  await phone.page.waitForLoadState('networkidle')
  return { ...phone, scripts: usable }
}

/** Taps cells of the menus until so many more windows are open, one over the other. Answers how long each page took. */
async function openWindows(page, most) {
  for (const tab of ['查询', '业务']) await page.getByRole('button', { name: tab, exact: true }).click()
  await page.waitForLoadState('networkidle')
  return page.evaluate(async (most) => {
    const pause = (time) => new Promise((done) => setTimeout(done, time))
    const windows = () => document.querySelectorAll('#app > .window')
    const times = []
    for (const cell of document.querySelectorAll(
      '[data-window=tab-webview-count] .cell, [data-window=tab-webview-service] .cell',
    )) {
      const before = windows().length
      // A finger rests on the cell before it lifts; the tap counts from then on.
      cell.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
      await pause(80)
      cell.dispatchEvent(new PointerEvent('pointerup', { bubbles: true }))
      const start = performance.now()
      cell.click()
      const laidOut = () => windows().length > before && [...windows()].at(-1).querySelector('.header-title')
      const refused = () => document.querySelector('.van-dialog__confirm')?.checkVisibility()
      while (!laidOut() && !refused() && performance.now() - start < 1000) await new Promise(requestAnimationFrame)
      await pause()
      if (laidOut()) times.push(performance.now() - start)
      // Not built yet: a message instead of a page.
      else if (refused()) {
        document.querySelector('.van-dialog__confirm').click()
        while (refused()) await pause(20)
      }
      await pause(150)
      if (times.length === most) break
    }
    return times
  }, most)
}
const closeWindows = (page) =>
  page.evaluate(async () => {
    const back = () => document.querySelector('#app > .window:not([inert]) > .header .header-back')
    for (; back(); await new Promise((done) => setTimeout(done, 20))) back().click()
  })

/** In the page: taps the cell of a form. Answers when its fields were drawn, and when its window had stopped moving. */
async function openForm(cell) {
  const form = () => document.querySelector('#app > .window:not([inert]) textarea')?.closest('.window')
  const start = performance.now()
  cell.click()
  do await new Promise(requestAnimationFrame)
  while (!form() && performance.now() - start < 5000)
  await new Promise((drawn) => setTimeout(drawn))
  const laidOut = performance.now() - start
  await Promise.all(
    form()
      .getAnimations()
      .map(({ finished }) => finished),
  )
  return [laidOut, performance.now() - start]
}

export default [
  {
    what: 'first load of the login page, gzip',
    reach: '55 kB',
    async measure(openPhone) {
      const { page, close } = await openLogin(openPhone)
      const start = await page.evaluate(loaded)
      await page.evaluate(() => window.whenIdle())
      // The page has been idle once, and waiting for that again would end at once.
      await page.waitForTimeout(3000)
      const idle = (await page.evaluate(loaded)) - start
      await close()
      return `${start.toFixed(1)} kB; ${idle.toFixed(1)} kB follow when it is idle`
    },
  },
  {
    what: 'start to a login form that can be used',
    reach: '550 ms',
    async measure(openPhone) {
      const times = []
      for (let i = 0; i < 9; i++) {
        const { page, address, close } = await openPhone()
        await page.addInitScript(watchForm)
        await page.goto(address)
        times.push(await page.evaluate(() => window.usable))
        await close()
      }
      return usual(times)
    },
  },
  {
    what: 'script time until the login page is usable',
    reach: '120 ms',
    async measure(openPhone) {
      const times = []
      for (let i = 0; i < 9; i++) {
        const { scripts, close } = await openLogin(openPhone)
        times.push(scripts)
        await close()
      }
      return usual(times)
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
    what: 'tap to a form of eight fields laid out; at rest',
    reach: '110; 160 ms',
    async measure(openPhone) {
      const { page, logIn, close } = await openPhone()
      await logIn()
      await page.getByRole('button', { name: '业务', exact: true }).click()
      const times = []
      // The first time its code is fetched.
      for (let i = 0; i < 10; i++) {
        await page.waitForTimeout(600)
        times.push(await page.locator('.cell', { hasText: '问题录入' }).first().evaluate(openForm))
        await page.waitForTimeout(600)
        await closeWindows(page)
      }
      await close()
      const middle = (at) =>
        times
          .slice(1)
          .map((time) => time[at])
          .toSorted((a, b) => a - b)[4]
          .toFixed(0)
      return `${middle(0)}; ${middle(1)} ms`
    },
  },
  {
    what: 'memory of 30 more open windows; left after closing them',
    reach: '12 MB; 0',
    async measure(openPhone) {
      const { page, logIn, memory, close } = await openPhone({ slower: 1 })
      await logIn()
      // Their code is not counted: it loads once, and the browser compiles it better the second time.
      for (let round = 0; round < 2; round++) {
        await openWindows(page, 30)
        await closeWindows(page)
      }
      const before = await memory()
      const { length } = await openWindows(page, 30)
      const open = await memory()
      await closeWindows(page)
      const after = await memory()
      await close()
      const megabytes = ({ bytes }) => `${((bytes - before.bytes) / 1e6).toFixed(1)} MB`
      return `${megabytes(open)} for ${length} with their data; ${megabytes(after)}, ${after.nodes - before.nodes} nodes`
    },
  },
]
