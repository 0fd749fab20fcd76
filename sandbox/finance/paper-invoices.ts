import type { ChosenRead, DetectedRead } from '@/areas/finance/invoices/records'
import { escaped } from '../files'

/** A sample of a printed invoice or ticket. */
export interface PaperInvoice {
  /** Its name, also in the file name of its photo. */
  title: string
  /** Its kind in the second wallet. */
  type: string
  /** Its kind in the first wallet, if that accepts it. */
  billTypeCode?: string
  /** Its fields, with their names in the second wallet. */
  details: DetectedRead
  goods?: [name: string, price: string, amount: string, rate: string, tax: string][]
}

const buyer = {
  buyer: '煤机集团有限公司',
  buyer_tax_id: '91370000MA3C8K2X1P',
  buyer_addr_tel: '泰安市矿山机械路1号 0538-6210000',
  buyer_bank_account: '矿区商业银行第一支行 6100200410000580210',
}
const seller = { seller: '云岭商务酒店有限公司', seller_tax_id: '91610800MA6YW3T47K' }
const ride = { name: '陈建国', time: '2026年03月05日 07:46' }

export const papers: PaperInvoice[] = [
  {
    title: '增值税专用发票',
    type: '10100',
    billTypeCode: '1',
    details: {
      date: '2026年03月05日',
      code: '3700224130',
      number: '04182637',
      total: '¥1,696.00',
      pretax_amount: '1,600.00',
      tax: '96.00',
      ...buyer,
      ...seller,
    },
    goods: [
      ['*住宿服务*住宿费', '400.00', '1,200.00', '6%', '72.00'],
      ['*餐饮服务*餐费', '400.00', '400.00', '6%', '24.00'],
    ],
  },
  {
    title: '增值税普通发票',
    type: '10101',
    billTypeCode: '1',
    details: {
      date: '2026年03月06日',
      code: '037002200104',
      number: '51820476',
      total: '¥113.00',
      pretax_amount: '100.00',
      tax: '13.00',
      check_code: '68021 39745 10286 47713',
      ...buyer,
      ...seller,
    },
    goods: [['*办公用品*文件夹', '10.00', '100.00', '13%', '13.00']],
  },
  {
    title: '增值税卷票',
    type: '10103',
    details: {
      date: '2026年03月06日',
      code: '037001900107',
      number: '20957731',
      total: '¥58.00',
      pretax_amount: '54.72',
      tax: '3.28',
      check_code: '71230 55418 90027 36645',
      ...buyer,
      ...seller,
    },
  },
  {
    title: '火车票',
    type: '10503',
    billTypeCode: '2',
    details: {
      ...ride,
      total: '¥263.5元',
      number: 'E052178',
      vehicle_number: 'G1862',
      seat: '二等座',
      station_geton: '泰安',
      station_getoff: '太原南',
    },
  },
  {
    title: '出租车票',
    type: '10500',
    billTypeCode: '3',
    details: {
      date: '2026年03月05日',
      total: '35.50元',
      code: '131001920011',
      number: '66172053',
      license_plate: '鲁J·T2086',
      time: '09:12-09:40',
    },
  },
  {
    title: '定额发票',
    type: '10200',
    billTypeCode: '4',
    details: { total: '伍拾元整', code: '137091820320', number: '00931846' },
  },
  {
    title: '机票行程单',
    type: '10506',
    details: {
      ...ride,
      total: 'CNY 1,240.00',
      number: '7842301956617',
      vehicle_number: 'SC4691',
      seat: 'Y',
      station_geton: '济南',
      station_getoff: '西安',
    },
  },
  { title: '过路费票据', type: '10507', details: { total: '¥25.00', number: '88213057' } },
]
/** The name of a photo that cannot be read. */
export const blurred = '模糊的照片'

/** The recognised fields in the first wallet, if the invoice is of the chosen kind. */
export function readAs(paper: PaperInvoice | undefined, billTypeCode: string) {
  const { details: d = {}, goods = [] } = (paper?.billTypeCode === billTypeCode && paper) || {}
  if (billTypeCode === '1') {
    if (!d.number) return { code: '0', data: { error_code: '282103' } }
    const column = (at: number) => goods.map((line) => line[at]).join('\n')
    const data: ChosenRead & { error_code: string } = {
      error_code: '0',
      vat_invoice_issue_date: d.date,
      vat_invoice_total_cover_tax_digits: d.total,
      vat_invoice_daima: d.code,
      vat_invoice_haoma: d.number,
      vat_invoice_total: d.pretax_amount,
      vat_invoice_tax_total: d.tax,
      vat_invoice_correct_code: d.check_code,
      vat_invoice_payer_name: d.buyer,
      vat_invoice_rate_payer_id: d.buyer_tax_id,
      vat_invoice_payer_addr_tell: d.buyer_addr_tel,
      vat_invoice_payer_bank_account: d.buyer_bank_account,
      vat_invoice_seller_name: d.seller,
      vat_invoice_seller_id: d.seller_tax_id,
      vat_invoice_zhuan_yong_flag: paper?.type === '10100' ? '专票' : '',
      vat_invoice_goods_list: column(0),
      vat_invoice_electrans_unit_price: column(1),
      vat_invoice_price_list: column(2),
      vat_invoice_tax_rate_list: column(3),
      vat_invoice_tax_list: column(4),
    }
    return { code: '0', data }
  }
  const words: Record<string, ChosenRead> = {
    2: {
      ticket_rates: d.total,
      ticket_num: d.number,
      train_num: d.vehicle_number,
      seat_category: d.seat,
      starting_station: d.station_geton,
      destination_station: d.station_getoff,
      date: d.time?.split(' ')[0],
      name: d.name,
    },
    3: {
      Date: d.date,
      Fare: d.total,
      InvoiceCode: d.code,
      InvoiceNum: d.number,
      TaxiNum: d.license_plate,
      Time: d.time,
    },
    4: { invoice_rate: d.total, invoice_code: d.code, invoice_number: d.number },
  }
  return { words_result: words[billTypeCode] }
}

/** The recognised kind and fields in the second wallet. */
export const readAny = (paper?: PaperInvoice) =>
  paper
    ? { result: 1, response: { data: { identify_results: [{ type: paper.type, details: paper.details }] } } }
    : { result: 0, response: { data: {} } }

/** The picture of an invoice, as SVG. */
export function pictureOf(title: string, lines: unknown[] = []) {
  const texts = lines.map(
    (line, at) => `<text x="40" y="${150 + at * 44}" font-size="26">${escaped(String(line))}</text>`,
  )
  return `<svg xmlns="http://www.w3.org/2000/svg" width="900" height="600" viewBox="0 0 900 600" font-family="sans-serif">
    <rect width="900" height="600" fill="#8a8276"/><g transform="rotate(-1.2 450 300)">
    <rect x="12" y="24" width="876" height="552" fill="#fbf7ee"/><rect x="28" y="40" width="844" height="520" fill="none" stroke="#a4583f" stroke-width="2"/>
    <g fill="#a4583f"><text x="450" y="92" font-size="36" text-anchor="middle">${escaped(title)}</text></g>
    <g fill="#23364d">${texts.join('')}</g></g></svg>`
}
export const linesOf = ({ details, goods = [] }: PaperInvoice) => [
  ...Object.values(details).slice(0, goods.length ? 7 : 10),
  ...goods.map((line) => line.join('  ')),
]
