// Measures the built app on a phone's screen with a slowed processor, and prints a table.
// A file of this folder lists its measurements: { what, reach, measure }, where `measure` gets `openPhone`.
import { readdirSync } from 'node:fs'
import { phone, serveBuilt } from '../build/served.js'

const app = await serveBuilt()

/** A phone of its own, four times slower than this machine; the page is blank until it goes to `address`. */
async function openPhone({ slower = 4 } = {}) {
  const context = await app.chrome.newContext(phone)
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slower })
  return {
    page,
    address: app.address,
    /** Watches the app's scripts until the function it answers is called, which tells how many milliseconds they ran. */
    async watchScripts() {
      await devtools.send('Profiler.enable')
      await devtools.send('Profiler.start')
      return async () => {
        const { nodes, samples, timeDeltas } = (await devtools.send('Profiler.stop')).profile
        // A call into the browser counts for the script that made it.
        const ours = new Set()
        for (const { id, callFrame, children = [] } of nodes) {
          if (callFrame.url.startsWith(app.address)) ours.add(id)
          if (ours.has(id)) for (const child of children) ours.add(child)
        }
        return samples.reduce((sum, id, at) => sum + (ours.has(id) ? timeDeltas[at] : 0), 0) / 1000
      }
    },
    /** Signs in as the administrator, who needs no code and sees every menu. */
    async logIn() {
      await page.goto(app.address)
      await page.getByPlaceholder('请输入账号').fill('90001')
      await page.getByPlaceholder('请输入ERP密码').fill('coal2026')
      await page.getByRole('button', { name: '登 录' }).click()
      await page.getByRole('button', { name: '业务', exact: true }).waitFor()
    },
    /** From now on the phone has a usual 4G network: 9 Mbit/s, and 170 ms until the first byte. */
    leaveWifi: () =>
      devtools.send('Network.emulateNetworkConditions', {
        offline: false,
        latency: 170,
        downloadThroughput: 9e6 / 8,
        uploadThroughput: 9e6 / 8,
      }),
    /** What is in use after a thorough clean-up: bytes of scripts, document and buffers, and the document's nodes. */
    async memory() {
      for (let i = 0; i < 3; i++) await devtools.send('HeapProfiler.collectGarbage')
      const { usedSize, embedderHeapUsedSize = 0, backingStorageSize = 0 } = await devtools.send('Runtime.getHeapUsage')
      const { nodes } = await devtools.send('Memory.getDOMCounters')
      return { bytes: usedSize + embedderHeapUsedSize + backingStorageSize, nodes }
    },
    close: () => context.close(),
  }
}

/** `node bench/run.js reports` measures one file alone. */
const only = process.argv[2] ?? ''
const rows = [['what', 'reach', 'measured']]
try {
  for (const file of readdirSync(import.meta.dirname).filter(
    (name) => !/^(run|measures)\./.test(name) && name.startsWith(only),
  )) {
    const { default: measurements } = await import(`./${file}`)
    for (const { what, reach, measure } of measurements) {
      // All of it takes minutes.
      if (process.stderr.isTTY) console.error(`${what} …`)
      const measured = await measure(openPhone).catch((error) => `failed: ${String(error.message).split('\n')[0]}`)
      rows.push([what, reach, measured])
    }
  }
} finally {
  await app.close()
}
const widths = rows[0].map((_, at) => Math.max(...rows.map((row) => row[at].length)))
const line = (row) => `| ${row.map((text, at) => text.padEnd(widths[at])).join(' | ')} |`
console.log([line(rows[0]), line(widths.map((width) => '-'.repeat(width))), ...rows.slice(1).map(line)].join('\n'))
