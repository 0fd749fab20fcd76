// The page of one after-sale case: six requests fill it.
import { usual } from './measures.js'

async function openCase(openPhone) {
  const { page, logIn, close } = await openPhone()
  await logIn()
  await page.getByRole('button', { name: '业务', exact: true }).click()
  await page.getByText('有效反馈', { exact: true }).click()
  await page.locator('.card-main', { hasText: '已发运' }).first().waitFor()

  const times = await page.evaluate(async () => {
    const pause = (time) => new Promise((done) => setTimeout(done, time))
    const top = () => document.querySelector('#app > .window:not([inert])')
    // From the second opening on every reply takes 50 ms, however busy the company is; the case has four tables.
    const [ask, replies] = [window.fetch, new Map()]
    window.fetch = async (address, init) => {
      if (replies.has(address)) await pause(50)
      else {
        const reply = await (await ask(address, init)).json()
        if (address.includes('getDetailByTransNo')) reply.beans = [...reply.beans, ...reply.beans]
        replies.set(address, JSON.stringify(reply))
      }
      return new Response(replies.get(address))
    }
    const stands = () => top().querySelectorAll('.plain-table').length === 5 && !top().querySelector('.section-note')
    const taken = []
    for (let i = 0; i < 6; i++) {
      await pause(1000)
      const card = [...top().querySelectorAll('.card-main')].find((one) => one.textContent.includes('已发运'))
      const start = performance.now()
      card.click()
      while (!stands()) await new Promise(requestAnimationFrame)
      // Drawn with this frame: the next task begins after it.
      await pause()
      taken.push(performance.now() - start)
      await pause(1000)
      top().querySelector('.header-back').click()
    }
    return taken.slice(1)
  })
  await close()
  return usual(times)
}

export default [
  { what: 'a case with four feedback tables: tap to all panels laid out', reach: '200 ms', measure: openCase },
]
