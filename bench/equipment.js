// A check record of 30 items with a photo each.
import { besideBare, besideReach } from './measures.js'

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

async function openCheck(openPhone) {
  const phone = await openPhone()
  await phone.logIn()
  const record = await phone.page.evaluate(fileCheck)
  await phone.leaveWifi()
  await phone.page.evaluate((objId) => {
    new BroadcastChannel('push').postMessage({ event: 'receive', payload: { proType: 'produce', type: 6, objId } })
  }, record)
  return phone
}

export default [
  {
    what: 'check record of 30 items with a photo each (2.4 MB) on a 4G network: request to first screen laid out',
    reach: besideReach,
    measure: (openPhone) => besideBare(() => openCheck(openPhone), 'checkrecord/getById', '[data-window=detail] .fold'),
  },
]
