import type { Row } from '@/core/backends'
import { sameText, toText } from '@/core/values'
import { getValByName } from './amounts'
import type { ChosenRead, GoodsLine, Read, DetectedRead } from './records'

/** The server's reply to a photo. */
export interface RecognitionReply {
  /** The name of the stored photo. */
  fileName: string
  invoiceTypeCode?: string
  /** The result of the recognition service, as JSON. */
  result?: string
}

/** What was read from a photo. */
export interface Recognised {
  invoiceTypeCode: string
  invoiceName: string
  /** The recognised fields; undefined if the photo could not be read. */
  read?: Read
  /** The code of the kind, if the wallet does not accept it. */
  unknownType?: string
}

function parsed(text: unknown): Row {
  try {
    return (typeof text === 'string' ? JSON.parse(text) : text) ?? {}
  } catch {
    return {}
  }
}

/** For the first wallet, where the employee chooses the kind. */
export function recognised(reply: RecognitionReply, billTypeCode = '', invoiceName = ''): Recognised {
  const { code, data, words_result: words } = parsed(reply.result)
  const vat = sameText(code, 0) && sameText(data?.error_code, 0) ? data : undefined
  return {
    invoiceTypeCode: toText(reply.invoiceTypeCode),
    invoiceName,
    read: billTypeCode === '1' ? vat : (words ?? {}),
  }
}

const kinds: Record<string, [invoiceTypeCode: string, invoiceName: string]> = {
  10100: ['zzsInvoice', '增值税专用发票'],
  10101: ['zzsInvoice', '增值税普通发票'],
  10102: ['zzsInvoice', '增值税电子普通发票'],
  10103: ['zzsjpInvoice', '增值税普通发票(卷票)'],
  10200: ['deInvoice', '定额发票'],
  10500: ['czcInvoice', '出租车发票'],
  10503: ['hcInvoice', '火车票'],
  10506: ['hkysInvoice', '航空运输电子客票行程单'],
}

/** For the second wallet, where the kind is recognised. Of several invoices in a photo, the first is used. */
export function recognisedWithKind(reply: RecognitionReply): Recognised {
  const { result, response } = parsed(reply.result)
  const found: { type: unknown; details?: DetectedRead }[] =
    (sameText(result, 1) && response?.data?.identify_results) || []
  const type = toText(getValByName('type', found))
  const [invoiceTypeCode, invoiceName] = kinds[type] ?? ['', '']
  return {
    invoiceTypeCode,
    invoiceName,
    read: invoiceTypeCode ? (getValByName('details', found) ?? {}) : undefined,
    unknownType: found.length && !invoiceTypeCode ? type : undefined,
  }
}

const entries = (text: unknown) =>
  text
    ? toText(text)
        .replace(/\r?\n$/, '')
        .split(/\r?\n/)
    : []
/** The goods of a VAT invoice. The service returns its columns, as texts with one line per entry. */
export function goodsLines(read: ChosenRead): GoodsLine[] {
  const [names, prices, amounts, rates, taxes] = [
    read.vat_invoice_goods_list,
    read.vat_invoice_electrans_unit_price,
    read.vat_invoice_price_list,
    read.vat_invoice_tax_rate_list,
    read.vat_invoice_tax_list,
  ].map(entries) as [string[], string[], string[], string[], string[]]
  return names.map((name, at) => ({
    name,
    price: prices[at] ?? '',
    money: amounts[at] ?? '',
    taxRate: rates[at] ?? '',
    taxTotal: taxes[at] ?? '',
  }))
}
