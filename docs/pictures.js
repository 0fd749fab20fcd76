// `npm run pictures`: takes the strip of pictures in the README from the running app.
import { phone, serveBuilt } from '../build/served.js'

/**
 * `as` is the account that signs in, and `taps` are buttons pressed one after the other once the
 * tab is open. The pictures stand in the strip in this order.
 */
const shown = [
  { as: '10001', tab: '首页' },
  { as: '10005', tab: '业务' },
  { as: '10001', tab: '审批', taps: ['发运单', /运费/] },
  { as: '10001', tab: '查询', taps: ['主材库存'] },
  { as: '10005', tab: '业务', taps: ['我要曝光'] },
]

const app = await serveBuilt({ name: 'pictures' })
const pictures = []
for (const { as, tab, taps = [] } of shown) {
  // A new context has no visitor cookie, so each picture gets a sandbox company of its own and
  // finds no codes or changes from the one before.
  const context = await app.chrome.newContext(phone)
  const page = await context.newPage()
  await page.goto(app.address)
  await page.getByPlaceholder('请输入账号').fill(as)
  await page.getByPlaceholder('请输入ERP密码').fill('coal2026')
  await page.getByRole('button', { name: '登 录' }).click()
  await page.getByPlaceholder('请输入验证码').waitFor()
  // Asked from within the page, so that the visitor's cookie goes along and the codes are those of
  // this company.
  const codes = await page.evaluate(async () => (await fetch('/sandbox/codes')).json())
  await page.getByPlaceholder('请输入验证码').fill(codes[0].code)
  await page.getByRole('button', { name: '提 交' }).click()
  await page.getByRole('button', { name: tab, exact: true }).click()
  // Windows that lie behind are inert; leaving them out keeps a tap from finding a button of the
  // same name there.
  for (const name of taps) await page.locator('.window:not([inert])').getByRole('button', { name }).first().click()
  await page.waitForLoadState('networkidle')
  await page.waitForTimeout(2500)
  pictures.push(`data:image/png;base64,${(await page.screenshot()).toString('base64')}`)
  await context.close()
}
const strip = await app.chrome.newPage({ viewport: { width: 1500, height: 620 } })
await strip.setContent(
  `<body style="display:flex;gap:14px;margin:10px;background:#fff">${pictures
    .map((picture) => `<img src="${picture}" style="width:284px;border:1px solid #ccd;border-radius:12px">`)
    .join('')}</body>`,
)
// At a width of 284 px a screen of 390 × 844 is about 615 px high, and with borders and margins
// the strip exceeds the 620 px of the window. Hence `fullPage`.
await strip.screenshot({ path: 'docs/pictures.jpg', type: 'jpeg', quality: 80, fullPage: true })
await app.close()
