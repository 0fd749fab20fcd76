// The salesperson's table with 500 contracts of 22 columns.
import { besideBare, besideReach, usual } from './measures.js'

/**
 * Each call inserts its 500 contracts one after the other, and does so before `leaveWifi`, so that
 * the filling is not part of the slow network.
 */
async function openTable(openPhone) {
  const phone = await openPhone()
  const { page } = phone
  await phone.logIn()
  await page.evaluate(async () => {
    const signDate = new Date().toISOString().slice(0, 10)
    for (let n = 0; n < 500; n++) {
      // The customers repeat after 14: n = 13 gives K1014, n = 14 gives K1001 again.
      const head = { customerCode: `K${1001 + (n % 14)}`, signDate, signAddr: '青川市经济开发区', transFee: n }
      const codes = { contractType: 111, transMode: '供方', lcNo: '02', saleType: '01', footCode1: 51 }
      await fetch(`/tqeweb/contract/insertContractSaleman?${new URLSearchParams({ ...head, ...codes })}`)
    }
    // The browser keeps a limited number of resource entries, and 500 inserts would fill the
    // buffer. `besideBare` finds the request for the table among these entries, so there must be
    // room.
    performance.clearResourceTimings()
  })
  await phone.leaveWifi()
  await page.getByRole('button', { name: '业务', exact: true }).click()
  await page.getByText('销售合同列表').click()
  return phone
}

export default [
  {
    what: '500 contracts on a 4G network: request to first screen laid out',
    reach: besideReach,
    measure: (openPhone) => besideBare(() => openTable(openPhone), 'contract/getAll'),
  },
  {
    what: '500 contracts: tap on a tick to its mark',
    reach: '35 ms',
    async measure(openPhone) {
      const { page, close } = await openTable(openPhone)
      await page.locator('[data-row]').first().waitFor()
      const times = await page.evaluate(async () => {
        const taken = []
        for (let row = 0; row < 7; row++) {
          await new Promise((done) => setTimeout(done, 600))
          const start = performance.now()
          document.querySelector(`[data-row="${row}"] input`).click()
          await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
          taken.push(performance.now() - start)
        }
        return taken
      })
      // Fails by timeout unless all seven ticks were counted, so times of taps without effect are
      // not reported.
      await page.getByText('已选7条').waitFor()
      await close()
      return usual(times)
    },
  },
]
