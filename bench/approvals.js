// The way through an inbox of 300 tasks. The administrator has none of his own: the page's `fetch` makes them up.
import { usual } from './measures.js'

/**
 * Runs inside the page, handed over by `evaluate`, so it may use nothing from this module. It
 * replaces `window.fetch` in the current document only: a reload would bring the real one back. A
 * request is answered here when the last part of its path is a key of `replies`; the rest go on to
 * the network.
 */
function answerTasks() {
  const network = window.fetch
  const task = (n) => ({
    AID: `${n}`,
    BILL_NO: `FY${n}`,
    LINE_NO: `${n}`,
    EMP_NAME: '何文斌',
    DEPT_NAME: '生产计划部',
    PROCESS_TITLE: '红石湾煤矿发运单',
    PROCESS_DATE: '2026-03-01 08:30',
    PROCESS_DETAIL: `推移千斤顶 ${n} 件，远达运输公司承运，运费 40,320.00 元`,
  })
  // Steps 1 to 7 carry 'Y', steps 8 to 10 'N', so the detail shows a course of approval that is
  // partly done.
  const step = (n) => ({ EMP_NAME: `审批人${n}`, AUDIT_ID: n < 8 ? 'Y' : 'N', AUDIT_DATE: '2026-03-01 08:30' })
  const numbers = (from, count) => Array.from({ length: count }, (_, at) => from + at)
  const link = '<a onclick="downFile(\'/tqeweb/file?fileName=发货清单.pdf\')">发货清单.pdf</a>'
  const replies = {
    // Page 1 gives tasks 1 to 10, page 3 gives 3 * 10 - 9 = 21 to 30.
    getUnApprovedList: (query) => ({ beans: numbers(Number(query.get('pageNumber')) * 10 - 9, 10).map(task) }),
    getUnApprovedDetail: () => ({
      bean: { EMP_NAME: '何文斌', DEPT_NAME: '生产计划部', PROCESS_TITLE: '红石湾煤矿发运单', VALUE: '40,320.00 元' },
      object: [...numbers(1, 14).map((n) => ({ name: `项目${n}`, field: 'VALUE' })), { field: link, isedit: 'F' }],
      beans: numbers(1, 10).map(step),
    }),
  }
  window.fetch = async (input, init) => {
    const { pathname, searchParams } = new URL(input, location.href)
    const action = pathname.split('/').at(-1)
    if (!replies[action]) return network(input, init)
    await new Promise((done) => setTimeout(done, 50))
    const reply = replies[action](searchParams)
    // 30 pages of 10 make the 300 tasks; page 31 comes back empty, which ends the list. A detail
    // request without `pageNumber` counts as 0 and keeps its steps.
    if (Number(searchParams.get('pageNumber')) > 30) reply.beans = []
    return Response.json({ returnCode: 0, ...reply })
  }
}

/**
 * The login comes first and meets the real server; the made-up replies must be in place before the
 * tap that asks for the inbox.
 */
async function openInbox(openPhone) {
  const phone = await openPhone()
  await phone.logIn()
  await phone.page.evaluate(answerTasks)
  await phone.page.getByRole('button', { name: '审批', exact: true }).click()
  await phone.page.getByText('发运单', { exact: true }).click()
  await phone.page.locator('.task-main').first().waitFor()
  // The code of the decision page follows by itself.
  await phone.page.waitForTimeout(1000)
  return phone
}

export default [
  {
    what: 'tap on a task to its document laid out, the reply taking 50 ms',
    reach: '200 ms',
    async measure(openPhone) {
      const { page, close } = await openInbox(openPhone)
      const times = await page.evaluate(async () => {
        const times = []
        for (const task of [...document.querySelectorAll('.task-main')].slice(0, 9)) {
          const start = performance.now()
          task.click()
          // Looks once a frame. The record of the task before must be gone by now, or the loop
          // would end at once: that is what the second after the way back is for.
          while (!document.querySelector('.record-head')) await new Promise(requestAnimationFrame)
          // The next task begins when the frame is drawn.
          await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
          times.push(performance.now() - start)
          document.querySelector('#app > .window:not([inert]) .header-back').click()
          await new Promise((done) => setTimeout(done, 1000))
        }
        return times
      })
      await close()
      return `${usual(times)}; the first ${times[0].toFixed(0)} ms`
    },
  },
  {
    what: 'longest frame while an inbox of 300 tasks is read to its end',
    reach: '50 ms',
    async measure(openPhone) {
      const { page, close } = await openInbox(openPhone)
      const frames = await page.evaluate(async () => {
        const list = document.querySelector('#app > .window:not([inert]) .page')
        const times = []
        let last = await new Promise(requestAnimationFrame)
        const foot = list.querySelector('.list-foot')
        while (foot.textContent !== '没有更多数据了') {
          list.scrollTop += 60
          // The promise resolves with the frame's own timestamp, so the difference to `last` is
          // the length of one frame, scrolling and loading of further pages included.
          const now = await new Promise(requestAnimationFrame)
          times.push(now - last)
          last = now
        }
        return times
      })
      await close()
      return `${Math.max(...frames).toFixed(0)} ms; half of ${frames.length} under ${usual(frames)}`
    },
  },
]
