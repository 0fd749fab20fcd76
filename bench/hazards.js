// Deciding on a permit whose form has eleven photos. The administrator has none: the page's `fetch` makes one up.
import { usual } from './measures.js'

/**
 * Runs in the page and answers two actions, `list` and `getHighriskById`, the latter in two sizes;
 * other requests reach the network.
 */
function answerPermit() {
  const network = window.fetch
  const head = { id: '1', status: 3, licenceLevel: 1, applicantName: '刘大伟', deptId: '1040', factoryId: '1040' }
  const step = { userName: '马建军', data1: '监护人审批', data2: '同意', approvalDate: '2026-03-01 08:30:00' }
  const photographed = `partyTheThird welding electricityConsumption rangeRadius doubleGrooFull laborProtection shelves
    isGuardian cordon extinguisher workRest`.split(/\s+/)
  const form = { ...head }
  // Each photo is 4 * 100,000 = 400,000 characters of text, so the whole form comes to about 4.4
  // million.
  for (const field of photographed) Object.assign(form, { [field]: 1, [`${field}Img`]: '/9j/'.repeat(100_000) })
  // Written out beforehand: that is the server's work.
  const [list, short, whole] = [{ rows: [head] }, { ...head, ehsHighriskLog: Array(4).fill(step) }, form].map(
    (reply) => new Blob([JSON.stringify(reply)]),
  )
  window.fetch = async (input, init) => {
    const action = new URL(input, location.href).pathname.split('/').at(-1)
    // The same action has two answers: a POST gets the whole form with its photos, any other
    // method the short one with four steps of approval.
    const reply = { list, getHighriskById: init?.method === 'POST' ? whole : short }[action]
    if (!reply) return network(input, init)
    await new Promise((done) => setTimeout(done, 50))
    // A body can be read only once, so each request gets a new `Response`; the blob behind it
    // serves again and again.
    return new Response(reply)
  }
}

export default [
  {
    what: 'tap on 审批 to the inputs laid out, for a permit with eleven photos and replies that take 50 ms',
    reach: '200 ms',
    async measure(openPhone) {
      const { page, logIn, close } = await openPhone()
      await logIn()
      await page.evaluate(answerPermit)
      await page.getByRole('button', { name: '业务', exact: true }).click()
      await page.getByText('我的高危作业').click()
      const times = []
      // The made-up list never changes, so the same permit is there to approve in every round. It
      // has a single row, which `evaluate` relies on: it wants exactly one matching button.
      while (times.length < 7) {
        const approve = page.getByRole('article').getByRole('button', { name: '审批' })
        await approve.waitFor()
        await page.waitForTimeout(1000)
        const time = await approve.evaluate(async (button) => {
          const start = performance.now()
          button.click()
          // Waits for an input of the details window. The window of the round before has to be
          // gone, which the way back and the second of rest at the start of a round see to.
          while (!document.querySelector('[data-window="highrisk-details"] textarea'))
            await new Promise(requestAnimationFrame)
          // The next task begins when the frame is drawn.
          await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
          return performance.now() - start
        })
        times.push(time)
        await page.getByRole('button', { name: '确定' }).click()
        await page.locator('#app > .window:not([inert]) .header-back').click()
      }
      await close()
      return `${usual(times)}; the first ${times[0].toFixed(0)} ms`
    },
  },
]
