// Scoring an improvement: ten taps on an item, each of which asks the server for the points that it can get.
import { usual } from './measures.js'

const proposal = { id: 'GX1', motionName: '工装快换', typeId: 'T1', beforeNote: '费时', afterNote: '快换' }
/** Nothing waits for the administrator, so his replies are given here. */
const replies = {
  'myBacklog/getList': { beans: [{ ...proposal, empNo: '10005', genDate: '2026-03-01', audit: 0 }] },
  'leanhead/getById': { object: proposal },
  'myBacklog/getLevel': { object: { level: 20 } },
}

async function openPoints(openPhone) {
  const { page, logIn, close } = await openPhone()
  for (const [action, reply] of Object.entries(replies))
    await page.route(new RegExp(action), (route) => route.fulfill({ json: { returnCode: 0, ...reply } }))
  await logIn()
  await page.getByRole('button', { name: '审批', exact: true }).click()
  await page.getByText('改善待办', { exact: true }).click()
  await page.getByText('工装快换').click()
  await page.getByRole('combobox', { name: '成本降低' }).waitFor()

  const times = await page.evaluate(async () => {
    const pause = (time) => new Promise((done) => setTimeout(done, time))
    const top = () => document.querySelector('#app > .window:not([inert])')
    const ask = window.fetch
    // Every reply takes 50 ms, however busy the company is.
    window.fetch = async (address, init) => {
      const [reply] = await Promise.all([ask(address, init).then((answer) => answer.text()), pause(50)])
      return new Response(reply)
    }
    const options = () => [...top().querySelectorAll('[role=option]')].filter((one) => one.checkVisibility())
    const taken = []
    for (const item of [...top().querySelectorAll('[role=combobox]')].slice(0, 7)) {
      await pause(1000)
      const start = performance.now()
      item.click()
      while (!options().length) await new Promise(requestAnimationFrame)
      await pause()
      taken.push(performance.now() - start)
      await pause(1000)
      options()[1].click()
    }
    return taken.slice(1)
  })
  await close()
  return usual(times)
}

export default [{ what: 'points of a score item: tap to its choices laid out', reach: '150 ms', measure: openPoints }]
