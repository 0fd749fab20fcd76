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
  await devtools.send('Performance.enable')
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slower })
  return {
    page,
    address: app.address,
    /** A figure that the browser keeps, such as ScriptDuration. */
    async metric(name) {
      const { metrics } = await devtools.send('Performance.getMetrics')
      return metrics.find((metric) => metric.name === name).value
    },
    /** Signs in as the administrator, who needs no code and sees every menu. */
    async logIn() {
      await page.goto(app.address)
      await page.getByPlaceholder('请输入账号').fill('90001')
      await page.getByPlaceholder('请输入ERP密码').fill('coal2026')
      await page.getByRole('button', { name: '登 录' }).click()
      await page.getByRole('button', { name: '业务', exact: true }).waitFor()
    },
    /** Memory in use, in bytes, after a thorough clean-up: of scripts, of the document, of buffers. */
    async memory() {
      for (let i = 0; i < 3; i++) await devtools.send('HeapProfiler.collectGarbage')
      const { usedSize, embedderHeapUsedSize = 0, backingStorageSize = 0 } = await devtools.send('Runtime.getHeapUsage')
      return usedSize + embedderHeapUsedSize + backingStorageSize
    },
    close: () => context.close(),
  }
}

/** `node bench/run.js reports` measures one file alone. */
const only = process.argv[2] ?? ''
const rows = [['what', 'reach', 'measured']]
try {
  for (const file of readdirSync(import.meta.dirname).filter((name) => name !== 'run.js' && name.startsWith(only))) {
    const { default: measurements } = await import(`./${file}`)
    for (const { what, reach, measure } of measurements) {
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
