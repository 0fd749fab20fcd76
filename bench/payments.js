// A new resident gets a bed: the list holds every free one.
import { usual } from './measures.js'

export default [
  {
    what: 'free beds (800): tap on the field to its list laid out',
    reach: '200 ms',
    async measure(openPhone) {
      const { page, logIn, close } = await openPhone()
      await logIn()
      await page.getByRole('button', { name: '业务', exact: true }).click()
      await page.getByText('新入住申请登记').click()
      const times = []
      let beds
      // Each round opens the form from the list and cancels it again, so the next finds the same
      // row waiting.
      while (times.length < 7) {
        await page.getByRole('row').filter({ hasText: '已支付' }).first().getByRole('radio').click()
        await page.getByRole('button', { name: '去确认' }).click()
        const field = page.getByRole('combobox', { name: '房间号-床位号' })
        await field.waitFor()
        await page.waitForTimeout(1000)
        const time = await field.evaluate(async (input) => {
          const start = performance.now()
          input.click()
          // An option that is missing or still hidden has no height; the loop goes on until the
          // first one takes up room.
          while (!document.querySelector('[role=option]')?.offsetHeight) await new Promise(requestAnimationFrame)
          // The next task begins when the frame is drawn.
          await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
          return performance.now() - start
        })
        times.push(time)
        // The size that the list states for itself, which holds even if only some of its options
        // are in the document.
        beds = await page.locator('[role=option]').first().getAttribute('aria-setsize')
        await page.getByRole('button', { name: '关闭' }).click()
        await page.getByRole('button', { name: '取消' }).click()
      }
      await close()
      return `${usual(times)} for ${beds}; the first ${times[0].toFixed(0)} ms`
    },
  },
]
