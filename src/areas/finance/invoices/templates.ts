/*
 * Describes, for each kind of invoice, which fields its form has, how each is edited and which
 * recognised field fills it. There is one set per wallet, since the recognised fields are named
 * differently in each, but both sets fill the same `Invoice` names. `readInto` runs a template
 * over a recognition result and gives one value per field; on saving, `shownFields` goes through a
 * template again to pick what is sent. Field objects such as `remark` and `total` are shared
 * between kinds, so changing one in place would alter each template that holds it.
 */
import { toText } from '@/core/values'
import { choicesOf, type FormField } from '@/ui/fields/form'
import { getTaxRate, ifHaveYuan, ifIsZhuanPiao, ifXxxToNum, moneyBigToSmall } from './amounts'
import { categories, type Invoice, type Read, type DetectedRead } from './records'

/** A field of an invoice. `from` is the recognised field that fills it, or a function. */
export interface TemplateField extends FormField<Invoice> {
  /**
   * A key copies that recognised field through `toText`; a function gets the whole result and must
   * return the finished text. `Read` joins the fields of both wallets, so the compiler also
   * accepts a key that belongs to the other wallet, for which the result would hold nothing.
   */
  from?: keyof Read | ((read: Read) => string)
}

/** A tax rate without its sign, as the server stores it. */
export const barePercent = (rate: string) => rate.split('%')[0]!

/** The values of a new invoice from the recognised fields. */
export const readInto = (fields: TemplateField[], read: Read) =>
  Object.fromEntries(
    fields.map(({ name, from }) => [name, typeof from === 'function' ? from(read) : toText(from && read[from])]),
  )

type Control = Omit<FormField<Invoice>, 'name' | 'label'>
/**
 * `more` adds the control, its choices, unit or condition. Its type leaves out `name` and `label`,
 * so it cannot replace the first two arguments.
 */
const field = (name: keyof Invoice, label: string, from?: TemplateField['from'], more?: Control) =>
  ({ name, label, from, ...more }) satisfies TemplateField
/** For long names, addresses and numbers. */
const long = (...[name, label, from, more]: Parameters<typeof field>) =>
  field(name, label, from, { kind: 'wrapping', ...more })
/**
 * Unlike `long`, this passes on three arguments only: a condition such as `special` given as a
 * fourth would compile but have no effect.
 */
const date = (...[name, label, from]: Parameters<typeof field>) =>
  field(name, label, from, { kind: 'date', props: { format: 'YYYY年MM月DD日', clearable: false } })
/**
 * Has no `from`, because nothing on the photo fills it; `readInto` still creates an entry for it.
 */
const remark = field('remark', '备注', undefined, { kind: 'long', props: { placeholder: '请输入备注信息...' } })

/** In the first wallet, the employee can change the category. */
const category = (type: Invoice['invoiceType']) =>
  field('invoiceType', '类型', () => type, { choices: choicesOf(...categories) })
/**
 * Evaluated on the form's values, not on the recognition result, so the flag itself has to be one
 * of the form's fields. A labelled field whose condition hides it is also left out by
 * `shownFields`.
 */
const special = { when: (values: Partial<Invoice>) => ifIsZhuanPiao(values.invoice_zhuan_yong_flag) }
/**
 * The exact opposite of `special`: a missing or unfamiliar flag counts as ordinary, which shows
 * the check code and hides the amount before tax, the tax and the buyer's address and bank.
 */
const ordinary = { when: (values: Partial<Invoice>) => !ifIsZhuanPiao(values.invoice_zhuan_yong_flag) }

export type Templates = Record<string, TemplateField[]>
/**
 * The keys are values of `invoiceTypeCode`. In `zzsInvoice` the flag has no label: `shownFields`
 * sends such a field without asking whether it is shown, and `special` and `ordinary` depend on
 * its value. Amounts end up with the currency first: a fixed amount of 伍拾元整 is read as 5 × 10 and
 * becomes "¥50.00".
 */
export const templates: Templates = {
  zzsInvoice: [
    date('invoiceDate', '开票时间', 'vat_invoice_issue_date'),
    category('增值税票'),
    field('invoiceMoney', '金额', 'vat_invoice_total_cover_tax_digits'),
    remark,
    field('invoice_code', '发票代码', 'vat_invoice_daima'),
    field('invoice_number', '发票号码', 'vat_invoice_haoma'),
    field('invoice_price_list', '税前金额', 'vat_invoice_total', special),
    field('invoice_tax_total', '税额', 'vat_invoice_tax_total', special),
    long('invoice_correct_code', '校验码', 'vat_invoice_correct_code', ordinary),
    long('invoice_payer_name', '购买方名称', 'vat_invoice_payer_name'),
    long('invoice_rate_payer_id', '购买方纳税人识别号', 'vat_invoice_rate_payer_id'),
    long('invoice_payer_addr_tell', '购买方地址电话', 'vat_invoice_payer_addr_tell', special),
    long('invoice_payer_bank_account', '购买方开户行及账号', 'vat_invoice_payer_bank_account', special),
    long('invoice_seller_name', '销售方名称', 'vat_invoice_seller_name'),
    long('invoice_seller_id', '销售方纳税人识别号', 'vat_invoice_seller_id'),
    { name: 'invoice_zhuan_yong_flag', from: 'vat_invoice_zhuan_yong_flag' },
  ],
  hcInvoice: [
    category('出行票'),
    field('invoiceMoney', '金额', (read) => ifHaveYuan(read.ticket_rates)),
    remark,
    field('invoice_number', '发票号码', 'ticket_num'),
    field('train_num', '车次', 'train_num'),
    field('seat_category', '座位等级', 'seat_category'),
    field('starting_station', '始发站', 'starting_station'),
    field('destination_station', '终点站', 'destination_station'),
    date('trainTicket_go_date', '出发日期', 'date'),
    field('trainTicket_passenger_name', '乘客姓名', 'name'),
  ],
  czcInvoice: [
    date('invoiceDate', '开票时间', 'Date'),
    category('出行票'),
    field('invoiceMoney', '金额', (read) => ifHaveYuan(read.Fare)),
    remark,
    field('invoice_code', '发票代码', 'InvoiceCode'),
    field('invoice_number', '发票号码', 'InvoiceNum'),
    field('taxiReceipt_vehicle_num', '车牌号', 'TaxiNum'),
    field('taxiReceipt_up_below_time', '上下车时间', 'Time'),
  ],
  deInvoice: [
    category('定额票'),
    field('invoiceMoney', '金额', (read) => moneyBigToSmall(read.invoice_rate)),
    remark,
    field('invoice_code', '发票代码', 'invoice_code'),
    field('invoice_number', '发票号码', 'invoice_number'),
  ],
}

/** The recognised fields in the second wallet, by the names of the invoice's fields. */
const read = {
  invoiceDate: 'date',
  invoice_code: 'code',
  invoice_number: 'number',
  invoice_price_list: 'pretax_amount',
  invoice_tax_total: 'tax',
  invoice_correct_code: 'check_code',
  invoice_payer_name: 'buyer',
  invoice_rate_payer_id: 'buyer_tax_id',
  invoice_payer_addr_tell: 'buyer_addr_tel',
  invoice_payer_bank_account: 'buyer_bank_account',
  invoice_seller_name: 'seller',
  invoice_seller_id: 'seller_tax_id',
  train_num: 'vehicle_number',
  seat_category: 'seat',
  starting_station: 'station_geton',
  destination_station: 'station_getoff',
  trainTicket_go_date: 'time',
  trainTicket_passenger_name: 'name',
  taxiReceipt_vehicle_num: 'license_plate',
  taxiReceipt_up_below_time: 'time',
} satisfies { [name in keyof Invoice]?: keyof DetectedRead }

/**
 * Limits the helpers below to names that `read` maps. Amount, category and tax rate are not among
 * them, as they are computed or fixed, and are built with `field` directly.
 */
type Name = keyof typeof read
/**
 * Looks up the source by the invoice's own name, so that a template states each name once:
 * `train_num` is filled from `vehicle_number`, for a train as well as a flight.
 */
const one = (name: Name, label: string) => field(name, label, read[name])
const wide = (name: Name, label: string) => long(name, label, read[name])
const day = (name: Name, label: string) => date(name, label, read[name])
/** A date with its time. */
const moment = (name: Name, label: string) =>
  field(name, label, read[name], {
    kind: 'date',
    props: { clearable: false, minutes: true, format: 'YYYY年MM月DD日 HH:mm' },
  })
/**
 * The function ignores the recognition result and returns the category given here; there are no
 * choices, unlike in `category`.
 */
const fixedCategory = (type: Invoice['invoiceType']) => field('invoiceType', '类型', () => type, { kind: 'fixed' })
/**
 * Turns "35.50元" into "¥35.50" and keeps a currency sign that is already there. Fixed amounts and
 * flights have their own conversion instead.
 */
const total = field('invoiceMoney', '金额', ({ total: figure }) => ifHaveYuan(figure))
/**
 * The rate is calculated, not read: tax "156.00" and pretax "1,200.00" give 0.13, then "13%", and
 * `barePercent` leaves "13" because the sign is shown as the unit. If either amount has no digits
 * or the pretax amount is zero, the rate stays empty.
 */
const taxes = [
  one('invoice_price_list', '税前金额'),
  one('invoice_tax_total', '税额'),
  field('invoice_taxRate', '税率', ({ tax, pretax_amount: pretax }) => barePercent(getTaxRate(tax, pretax)), {
    unit: '%',
  }),
]

/**
 * The keys must match the type codes in `kinds`, where several codes can lead to one template.
 * Some keys also occur in `templates` with other fields, so a template has to be looked up in the
 * set of the invoice's own wallet. No field here has a condition. For a flight, "CNY 1,200.00"
 * becomes "¥1,200.00", and a text without any figure, such as "CNY", becomes "¥0".
 */
export const detectedTemplates: Templates = {
  zzsInvoice: [
    day('invoiceDate', '开票时间'),
    fixedCategory('增值税票'),
    total,
    remark,
    one('invoice_code', '发票代码'),
    one('invoice_number', '发票号码'),
    ...taxes,
    wide('invoice_correct_code', '校验码'),
    wide('invoice_payer_name', '购买方名称'),
    wide('invoice_rate_payer_id', '购买方纳税人识别号'),
    wide('invoice_payer_addr_tell', '购买方地址电话'),
    wide('invoice_payer_bank_account', '购买方开户行及账号'),
    wide('invoice_seller_name', '销售方名称'),
    wide('invoice_seller_id', '销售方纳税人识别号'),
  ],
  zzsjpInvoice: [
    day('invoiceDate', '开票时间'),
    fixedCategory('增值税票'),
    total,
    remark,
    one('invoice_code', '发票代码'),
    one('invoice_number', '发票号码'),
    ...taxes,
    wide('invoice_correct_code', '校验码'),
    wide('invoice_payer_name', '购买方名称'),
    wide('invoice_rate_payer_id', '购买方纳税人识别号'),
    wide('invoice_seller_name', '销售方名称'),
    wide('invoice_seller_id', '销售方纳税人识别号'),
  ],
  deInvoice: [
    fixedCategory('定额票'),
    field('invoiceMoney', '金额', ({ total: figure }) => moneyBigToSmall(figure)),
    remark,
    one('invoice_code', '发票代码'),
    one('invoice_number', '发票号码'),
  ],
  czcInvoice: [
    day('invoiceDate', '开票时间'),
    fixedCategory('出行票'),
    total,
    remark,
    one('invoice_code', '发票代码'),
    one('invoice_number', '发票号码'),
    one('taxiReceipt_vehicle_num', '车牌号'),
    one('taxiReceipt_up_below_time', '上下车时间'),
  ],
  hcInvoice: [
    fixedCategory('出行票'),
    total,
    remark,
    one('invoice_number', '发票号码'),
    one('train_num', '车次'),
    one('seat_category', '座位等级'),
    one('starting_station', '始发站'),
    one('destination_station', '终点站'),
    moment('trainTicket_go_date', '出发时间'),
    one('trainTicket_passenger_name', '乘客姓名'),
  ],
  hkysInvoice: [
    fixedCategory('出行票'),
    field('invoiceMoney', '金额', ({ total: figure }) => `¥${ifXxxToNum(figure)}`),
    remark,
    one('invoice_number', '电子客票号码'),
    one('train_num', '航班号'),
    one('seat_category', '舱位等级'),
    one('starting_station', '出发地'),
    one('destination_station', '目的地'),
    moment('trainTicket_go_date', '起飞时间'),
    one('trainTicket_passenger_name', '乘客姓名'),
  ],
}
