/*
 * Answers the detail pages of the approval documents. Estimates are found by their number alone;
 * every other document is looked up among the approvals, and its lines are its own, the picked
 * rows or generated ones, in that order. The vehicle pictures are drawn on request from the names
 * that the vehicle record lists.
 */
import { type Company, refuse } from '../../company'
import { approvals } from '../flow'
import { pickRows } from '../picks'
import { estimateOf, numberOfTender } from './estimates'
import { lines, scores } from './lines'

const vehicle = (view: string, colour: string) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 480 360">
  <path fill="#c9d6e2" d="M0 0h480v230H0z"/><path fill="#8d8f8c" d="M0 230h480v130H0z"/>
  <path fill="${colour}" d="M60 90h240v150H60z"/><path fill="#f2f2ee" d="M308 130h66l40 54v56H308z"/>
  <path fill="#5b7387" d="M322 144h44l26 38h-70z"/><g fill="#2b2e31"><circle cx="120" cy="246" r="28"/>
  <circle cx="190" cy="246" r="28"/><circle cx="360" cy="246" r="28"/></g>
  <text x="240" y="330" font-size="30" text-anchor="middle" fill="#fff">${view}</text></svg>`
const views = ['车头', '车厢', '行驶证']

export default (company: Company) => {
  const { main, app } = company

  main('processinfo/getprocessDetailChild', (fields) => {
    const { processCode = '', billNo = '', lineNo } = fields
    if (processCode === 'ZJCS') return { beans: estimateOf(billNo)?.lines ?? [] }
    const documents = approvals(company).filter((one) => one.processCode === processCode)
    // A document that was sent back returns under the same number.
    const n = documents.findLastIndex((one) => (billNo ? one.billNo === billNo : one.lineNo === lineNo))
    // No match gives index -1, which reads as undefined and is refused below.
    const document = documents[n]
    if (!document) return refuse('单据不存在或已撤回')
    if (document.lines) return { beans: document.lines }
    // `n` is the document's position among those of its process, and it varies the generated
    // lines. They stay the same as long as the documents before it stay in place.
    const source = {
      billNo: document.billNo,
      n,
      amount: document.amount ?? 268_400,
      supplier: document.fields?.供应商 as string,
    }
    return { beans: pickRows(company, fields) ?? lines[processCode]?.(source) ?? [] }
  })

  // Turns a tender number into the estimate number that `getTongji` and the ZJCS details accept;
  // anything else gives an empty list.
  main('eqmcheck/getMeasure', ({ measureId = '' }) => {
    const ID = numberOfTender(measureId)
    return { beans: ID ? [{ ID }] : [] }
  })
  main('eqmcheck/getTongji', ({ measureId = '' }) => ({ beans: estimateOf(measureId)?.shares ?? [] }))
  main('eqmcheck/getYici', () => ({ beans: scores }))

  main('wx/wlcl/getById', ({ id }) => ({
    object: { id, attachmentInformation: views.map((_, at) => `wlcl-${id}-${at}.svg`).join(',') },
  }))
  app.get('/uploadfile/:name{wlcl-.+}', (c) => {
    // The digit before the extension picks the view: `wlcl-7-2.svg` shows the third. Without a
    // digit the index is NaN, which gives an empty label and a grey vehicle.
    const at = Number(/-(\d)\.svg$/.exec(c.req.param('name'))?.[1])
    return c.body(vehicle(views[at] ?? '', ['#b4552d', '#3f6b8f', '#6d7a3a'][at] ?? '#777'), 200, {
      'Content-Type': 'image/svg+xml',
    })
  })
}
