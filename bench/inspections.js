// One item after the other at a point with 30 of them, found by its code.
import { usual } from './measures.js'
import { renderSVG } from 'uqr'

/** The camera sees the code, and every reply of the safety server takes 50 ms. */
async function standAt(picture) {
  const code = new Image()
  code.src = picture
  // The size and the pixels of the picture are needed below, so it has to be decoded before the
  // camera is asked for.
  await code.decode()
  // Whatever camera the page asks for, it gets a stream of a canvas with the code on it.
  navigator.mediaDevices.getUserMedia = async () => {
    const canvas = Object.assign(document.createElement('canvas'), { width: code.width, height: code.height })
    canvas.getContext('2d').drawImage(code, 0, 0)
    return canvas.captureStream(10)
  }
  const network = window.fetch
  window.fetch = async (input, init) => {
    // The reply waits for the slower of the two: one that took 20 ms arrives after 50, one that
    // took 80 after 80. For other addresses `slow` is false and adds nothing.
    const slow = String(input).includes('/ehs/') && new Promise((done) => setTimeout(done, 50))
    return (await Promise.all([network(input, init), slow]))[0]
  }
}

export default [
  {
    what: 'tap on 提交 of an item to the list of 30 with its new tick, replies taking 50 ms',
    reach: '200 ms',
    async measure(openPhone) {
      const { page, logIn, close } = await openPhone()
      await logIn()
      await page.evaluate(standAt, `data:image/svg+xml,${encodeURIComponent(renderSVG('FX1001', { border: 4 }))}`)
      await page.getByRole('button', { name: '业务', exact: true }).click()
      await page.getByText('扫码巡检', { exact: true }).click()
      await page.locator('[data-window="inspage"]').getByText('点检').click()
      await page.getByText('检查标准').waitFor()
      const times = await page.evaluate(async () => {
        // Looks in the top window anew at each call, since the form and the list take turns there.
        const all = (selector) => document.querySelectorAll(`#app > .window:not([inert]) ${selector}`)
        const pause = () => new Promise((done) => setTimeout(done, 1000))
        const times = []
        for (let item = 0; item < 9; item++) {
          all(`tr[data-row="${item}"] td`)[1].click()
          await pause()
          const start = performance.now()
          all('.page-foot button')[0].click()
          // Counts the ticks in the list: the first item waits for one, the ninth for nine. This
          // needs a point where no item is ticked at the start; with older ticks the loop would
          // end too early.
          while (all('[aria-label="已检查"]').length <= item) await new Promise(requestAnimationFrame)
          // The next task begins when the frame is drawn.
          await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
          times.push(performance.now() - start)
          await pause()
        }
        return times
      })
      await close()
      return `${usual(times)}; the first ${times[0].toFixed(0)} ms`
    },
  },
]
