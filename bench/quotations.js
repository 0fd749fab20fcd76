// The salesperson's cards with 500 quotations, searched while he types.
import { usual } from './measures.js'

export default [
  {
    what: '500 quotations, replies of 50 ms: key to first screen laid out',
    reach: '250 ms',
    async measure(openPhone) {
      const { page, logIn, close } = await openPhone()
      await logIn()
      await page.evaluate(async () => {
        for (let n = 0; n < 500; n++) {
          // Odd numbers go to K1001 and even ones to K1006, 250 each.
          const head = { customerCode: n % 2 ? 'K1001' : 'K1006', linkman: `联系人${n}` }
          await fetch(`/tqeweb/pricehead/insertPriceHead?${new URLSearchParams(head)}`)
        }
      })
      await page.getByRole('button', { name: '业务', exact: true }).click()
      await page.getByText('报价单', { exact: true }).locator('visible=true').first().click()
      // Waits for the last one inserted, so the first load is over before `fetch` is slowed down.
      await page.getByText('联系人499').waitFor()
      const times = await page.evaluate(async () => {
        const pause = (time) => new Promise((done) => setTimeout(done, time))
        const send = window.fetch
        // A reply takes at least 50 ms, and longer if the server does.
        window.fetch = async (...request) => (await Promise.all([send(...request), pause(50)]))[0]
        const input = document.querySelector('.card-search input')
        const list = document.querySelector('[data-window="service/price_head-query"] .list')
        const taken = []
        // Each key brings all 500 or one customer's half, and so another first card.
        for (let key = 0; key < 7; key++) {
          await pause(600)
          const start = performance.now()
          input.value = key % 2 ? '矿' : '金'
          // Setting `value` from a script fires no event, so the search would not notice the key
          // without this one.
          input.dispatchEvent(new Event('input'))
          // Names the card that must come first after this key. It differs from that of the key
          // before, so cards still standing from the last search do not end the wait.
          const first = key % 2 ? '联系人499' : '联系人498'
          while (!list.querySelector('.card').textContent.includes(first)) await new Promise(requestAnimationFrame)
          // The next task begins when the frame is drawn.
          await pause(0)
          taken.push(performance.now() - start)
        }
        return taken
      })
      await close()
      return usual(times)
    },
  },
]
