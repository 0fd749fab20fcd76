// The chart of faults for 24 work areas with five bars each.
import { usual } from './measures.js'

/** The sandbox has fewer work areas, and its administrator no equipment role: two replies are put in their place. */
function enlargeCompany() {
  const beans = Array.from({ length: 24 }, (_, at) => ({
    workDesc: `第${at + 1}加工区`,
    completeCount: 20 + ((at * 7) % 30),
    noCompleteCount: (at * 5) % 12,
    normal: 10 + ((at * 3) % 15),
    opAccident: at % 5,
    sweep: 5 + (at % 9),
  }))
  const network = window.fetch
  window.fetch = async (address, init) => {
    const answer = await network(address, init)
    const action = ['getEmployee', 'repairStatistics'].find((one) => String(address).includes(one))
    if (!action) return answer
    // The browser notes the end of a reply only if it was read.
    await answer.text()
    return Response.json({ returnCode: 0, beans, object: { roleCode: 'sbzg' } })
  }
}

async function untilDrawn() {
  while (!document.querySelector('.chart canvas')) await new Promise(requestAnimationFrame)
  // The next task begins when the frame is drawn.
  await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
  const reply = performance.getEntriesByType('resource').findLast(({ name }) => name.includes('repairStatistics'))
  return performance.now() - reply.responseEnd
}

export default [
  {
    what: 'chart of 24 work areas with five bars, its code on the phone: reply to chart drawn',
    reach: '450 ms',
    async measure(openPhone) {
      const { page, logIn, close } = await openPhone()
      await logIn()
      const times = []
      // The first round brings the code to the phone; each later one starts the app anew, so that it has yet to run.
      for (let round = 0; round < 6; round++) {
        if (round) await page.reload()
        await page.getByRole('button', { name: '业务', exact: true }).click()
        await page.evaluate(enlargeCompany)
        await page.getByText('设备统计').click()
        const [time] = await Promise.all([page.evaluate(untilDrawn), page.getByText('故障统计').click()])
        if (round) times.push(time)
      }
      await close()
      return usual(times)
    },
  },
]
