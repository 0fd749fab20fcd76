// A check record of 30 items with a photo each.
import { usual } from './measures.js'

/** Checks the machine with the most items through the server, each answer with a photo of 80 kB as text. */
async function fileCheck() {
  const post = async (action, fields) =>
    (await fetch(`/tqeweb/product/${action}`, { method: 'POST', body: new URLSearchParams(fields) })).json()
  const { object: recordId, beans } = await post('checkrecord/insertProductCheckRecord', { machineId: 'ZJ-0369' })
  for (const { id } of beans) {
    const noise = btoa(String.fromCharCode(...crypto.getRandomValues(new Uint8Array(60_000))))
    const answer = { recordId, checkConfigId: id, equipmentStatus: 1, checkPicStr: `/9j/${noise}` }
    if ((await post('checkresult/insertCheckedResult', answer)).returnCode) throw new Error('an answer was refused')
  }
  return recordId
}

async function openCheck(objId) {
  new BroadcastChannel('push').postMessage({ event: 'receive', payload: { proType: 'produce', type: 6, objId } })
  while (!document.querySelector('[data-window=detail] .fold')) await new Promise(requestAnimationFrame)
  // The next task begins when the frame is drawn.
  await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
  const reply = performance.getEntriesByType('resource').findLast(({ name }) => name.includes('checkrecord/getById'))
  return performance.now() - reply.responseEnd
}

export default [
  {
    what: 'check record of 30 items with a photo each (2.4 MB): reply to first screen laid out',
    reach: '200 ms',
    async measure(openPhone) {
      const times = []
      for (let i = 0; i < 5; i++) {
        const { page, logIn, close } = await openPhone()
        await logIn()
        times.push(await page.evaluate(openCheck, await page.evaluate(fileCheck)))
        await close()
      }
      return usual(times)
    },
  },
]
