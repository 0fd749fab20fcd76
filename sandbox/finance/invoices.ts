import dayjs from 'dayjs'
import type { GoodsLine, Invoice } from '@/areas/finance/invoices/records'
import { dayTime } from '@/core/clock'
import { chance } from '../shared/random'
import { type Company, refuse } from '../company'
import { safe } from '../main/entry/web-page'
import { blurred, linesOf, type PaperInvoice, papers, pictureOf, readAny, readAs } from './paper-invoices'

interface OwnInvoice extends Invoice {
  empNo: string
  lines: GoodsLine[]
}

const kindOf: Record<string, [code: string, name: string, category: string]> = {
  10100: ['zzsInvoice', '增值税专用发票', '增值税票'],
  10101: ['zzsInvoice', '增值税普通发票', '增值税票'],
  10103: ['zzsjpInvoice', '增值税普通发票(卷票)', '增值税票'],
  10200: ['deInvoice', '定额发票', '定额票'],
  10500: ['czcInvoice', '出租车发票', '出行票'],
  10503: ['hcInvoice', '火车票', '出行票'],
  10506: ['hkysInvoice', '航空运输电子客票行程单', '出行票'],
}
/** The kinds in the order of the first wallet's numbers. */
const chosenKinds = ['增值税发票', '火车票', '出租车票', '定额发票']
const codes = ['zzsInvoice', 'hcInvoice', 'czcInvoice', 'deInvoice']

/** A stored invoice for a sample. */
function recordOf({ type, billTypeCode, details: d, goods = [] }: PaperInvoice, wallet: string, amount: number) {
  const [invoiceTypeCode, invoiceName, invoiceType] = kindOf[type]!
  return {
    invoiceTypeCode,
    invoiceName: wallet === 'ocr' ? chosenKinds[Number(billTypeCode) - 1]! : invoiceName,
    invoiceType,
    invoiceMoney: `¥${amount.toFixed(2)}`,
    remark: '',
    invoiceDate: d.date,
    invoice_code: d.code,
    invoice_number: d.number,
    invoice_price_list: d.pretax_amount,
    invoice_tax_total: d.tax,
    invoice_taxRate: d.tax && (type === '10101' ? '13' : '6'),
    invoice_correct_code: d.check_code,
    invoice_payer_name: d.buyer,
    invoice_rate_payer_id: d.buyer_tax_id,
    invoice_payer_addr_tell: d.buyer_addr_tel,
    invoice_payer_bank_account: d.buyer_bank_account,
    invoice_seller_name: d.seller,
    invoice_seller_id: d.seller_tax_id,
    invoice_zhuan_yong_flag: type === '10100' ? '专票' : '',
    train_num: d.vehicle_number,
    seat_category: d.seat,
    starting_station: d.station_geton,
    destination_station: d.station_getoff,
    trainTicket_go_date: d.time,
    trainTicket_passenger_name: d.name,
    taxiReceipt_vehicle_num: d.license_plate,
    taxiReceipt_up_below_time: d.license_plate && d.time,
    lines: goods.map(([name, price, money, taxRate, taxTotal]) => ({ name, price, money, taxRate, taxTotal })),
  } satisfies Partial<OwnInvoice>
}

export function invoices({ app, main, menu, section, employee, now }: Company) {
  /** The uploaded photos by their file names. */
  const photos = new Map<string, File>()
  const all: Record<string, OwnInvoice[]> = { ocr: [], pxmOcr: [] }
  const begun = new Set<string>()
  let last = 5000
  const numbered = ({ name, price, money, taxRate, taxTotal }: GoodsLine): GoodsLine => ({
    name,
    price,
    money,
    taxRate,
    taxTotal,
    listDetailId: String(++last),
  })

  /** The employee's invoices. Everybody starts with some from this month and the last. */
  function mine(wallet: string) {
    const empNo = employee()
    if (empNo && !begun.has(wallet + empNo)) {
      begun.add(wallet + empNo)
      const known = papers.filter(({ type, billTypeCode }) => type in kindOf && (wallet === 'pxmOcr' || billTypeCode))
      for (let n = 0; n < 26; n++) {
        const paper = known[n % known.length]!
        const id = String(++last)
        const record = recordOf(paper, wallet, 20 + Math.floor(900 * chance(empNo, wallet, n)))
        all[wallet]!.push({
          ...record,
          lines: wallet === 'ocr' ? record.lines.map(numbered) : [],
          id,
          empNo,
          invoiceImgName: `${paper.title}_${id}.jpg`,
          photoDate: dayTime(
            dayjs(now())
              .subtract(n * 40 + 1, 'hour')
              .subtract(n * 7, 'minute'),
          ),
          if_employ: wallet === 'pxmOcr' ? (n % 3 === 1 ? '已使用' : '未使用') : undefined,
        })
      }
    }
    return all[wallet]!.filter((one) => one.empNo === empNo)
  }

  for (const wallet of ['ocr', 'pxmOcr']) {
    main(`${wallet}/invoiceOcr`, async ({ billTypeCode = '' }, { files: [file] }) => {
      if (!file || !employee()) return refuse('没有收到照片')
      const fileName = `${employee()}_${++last}.jpg`
      photos.set(fileName, file)
      const taken = decodeURIComponent(file.name)
      const asked = papers.find((one) => (billTypeCode ? one.billTypeCode === billTypeCode : one.type === '10101'))
      const paper = papers.find(({ title }) => taken.includes(title)) ?? (taken.includes(blurred) ? undefined : asked)
      const result = JSON.stringify(wallet === 'ocr' ? readAs(paper, billTypeCode) : readAny(paper))
      const invoiceTypeCode = wallet === 'ocr' ? codes[Number(billTypeCode) - 1] : undefined
      return { object: { fileName, invoiceTypeCode, result } }
    })

    main(`${wallet}/getList`, ({ empNo, selectDate = '' }) => {
      if (empNo !== employee()) return refuse('只能查看本人的发票')
      const month = mine(wallet).filter(({ photoDate }) => photoDate.startsWith(selectDate))
      return { beans: month.toSorted((a, b) => b.photoDate.localeCompare(a.photoDate)) }
    })

    /** The user's invoice, or why it is refused. */
    const own = (id = '', change = true) => {
      const found = mine(wallet).find((one) => one.id === id)
      if (!found) return refuse('没有找到该发票，或不是本人的发票')
      return change && found.if_employ === '已使用' ? refuse('发票已使用，不能修改或删除') : found
    }
    main(`${wallet}/getDetailById`, ({ id }) => {
      const found = own(id, false)
      if (!('lines' in found)) return found
      const { lines, ...record } = found
      return { beans: [record], object: lines.length ? lines : null }
    })
    main(`${wallet}/deleteInvoice`, ({ id }) => {
      const found = own(id)
      if (!('lines' in found)) return found
      all[wallet]!.splice(all[wallet]!.indexOf(found), 1)
      return { returnMessage: '删除成功' }
    })
    main(`${wallet}/insertOcrMessage`, ({ tokenName: _t, dataSource: _d, companyCode: _c, id, ...fields }) => {
      if (id) {
        const found = own(id)
        if ('lines' in found) Object.assign(found, fields)
        return 'lines' in found ? { object: id } : found
      }
      if (fields.empNo !== employee()) return refuse('只能录入本人的发票')
      if (!photos.has(fields.invoiceImgName!)) return refuse('发票照片不存在，请重新拍照')
      const invoice = { id: String(++last), photoDate: dayTime(now()), lines: [], ...fields } as unknown as OwnInvoice
      all[wallet]!.push(invoice)
      return { object: invoice.id }
    })
  }

  main('ocr/insertInvoiceListDetail', (_, { json }) => {
    const sent: (GoodsLine & { invoiceId?: string; id?: string })[] = Array.isArray(json) ? json : []
    const known = mine('ocr')
    const owners = sent.map((line) =>
      known.find((one) => one.id === line.invoiceId || one.lines.some(({ listDetailId }) => listDetailId === line.id)),
    )
    if (owners.includes(undefined)) return refuse('没有找到该发票')
    // Lines with an `invoiceId` are added, the others changed.
    for (const [at, { id, invoiceId, ...line }] of sent.entries()) {
      const { lines } = owners[at]!
      if (invoiceId) lines.push(numbered(line))
      else
        Object.assign(
          lines.find(({ listDetailId }) => listDetailId === id)!,
          line,
        )
    }
    return {}
  })

  app.get('/invoiceFolder/:name', (c) => {
    const name = decodeURIComponent(c.req.param('name'))
    const photo = photos.get(name)
    if (photo) return new Response(photo, { headers: { 'Content-Type': photo.type } })
    const paper = papers.find(({ title }) => name.startsWith(title))
    const invoice = Object.values(all)
      .flat()
      .find((one) => one.invoiceImgName === name)
    if (!paper) return c.notFound()
    const lines = linesOf(paper).map((line) => (line === paper.details.total && invoice?.invoiceMoney) || line)
    return c.body(pictureOf(paper.title, lines), 200, { 'Content-Type': 'image/svg+xml' })
  })

  section('发票：点击图片保存，在应用中从相册选择', () => {
    const pictures = [...papers, { title: blurred, details: {}, type: '' }].map((paper) => {
      const svg = `data:image/svg+xml,${encodeURIComponent(pictureOf(paper.title === blurred ? '' : paper.title, linesOf(paper)))}`
      return `<button type="button" class="plain" style="height:auto;padding:8px" onclick="keep(this.firstChild)"><img src="${svg}" alt="${safe(paper.title)}" width="126" height="84"><br>${safe(paper.title)}</button>`
    })
    return `<details><summary>各种票据的图片，其他照片按所选的票据类型识别</summary><form>${pictures.join('')}</form></details>
      <script>function keep(picture) {
        const canvas = Object.assign(document.createElement('canvas'), { width: 1800, height: 1200 })
        canvas.getContext('2d').drawImage(picture, 0, 0, 1800, 1200)
        canvas.toBlob((photo) => Object.assign(document.createElement('a'), {
          href: URL.createObjectURL(photo), download: picture.alt + '.jpg' }).click(), 'image/jpeg')
      }</script>`
  })

  menu('service', {
    id: 'service/invoicelist',
    text: '个人发票',
    group: '个人事务',
    url: 'service/invoicelist',
    books: ['JT', 'GXGS'],
  })
  menu('service', {
    id: 'service/pxm_invoicelist',
    text: '个人发票',
    group: '个人事务',
    url: 'service/pxm_invoicelist',
    books: ['YYDK'],
  })
}
