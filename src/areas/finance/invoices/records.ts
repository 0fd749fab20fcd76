/** The employee may file an invoice under another one than its kind suggests. */
export const categories = ['增值税票', '定额票', '出行票'] as const

/** One invoice as the server keeps it. Every value is a text; which fields it has depends on its kind. */
export interface Invoice {
  id: string
  /** The kind's name. */
  invoiceName: string
  /** Tells which fields are shown: a key of `templates`. */
  invoiceTypeCode: string
  /** File name of the photo, which stands under the setting `invoiceUrl`. */
  invoiceImgName: string
  /** The category. */
  invoiceType: string
  /** With its sign: "¥120.00". */
  invoiceMoney: string
  remark: string
  photoDate: string
  /** "已使用" in an expense claim: it can only be read. Only the second wallet says so. */
  if_employ?: string

  invoiceDate?: string
  invoice_code?: string
  invoice_number?: string
  /** Before tax. */
  invoice_price_list?: string
  invoice_tax_total?: string
  invoice_taxRate?: string
  invoice_correct_code?: string
  invoice_payer_name?: string
  invoice_rate_payer_id?: string
  invoice_payer_addr_tell?: string
  invoice_payer_bank_account?: string
  invoice_seller_name?: string
  invoice_seller_id?: string
  /** "专票" for a special VAT invoice. */
  invoice_zhuan_yong_flag?: string

  /** Of a flight as well. */
  train_num?: string
  seat_category?: string
  starting_station?: string
  destination_station?: string
  trainTicket_go_date?: string
  trainTicket_passenger_name?: string
  taxiReceipt_vehicle_num?: string
  taxiReceipt_up_below_time?: string
}

/** A line of a VAT invoice. */
export interface GoodsLine {
  name: string
  price: string
  money: string
  taxRate: string
  taxTotal: string
  /** The line's key, once it is stored. */
  listDetailId?: string
}

/** What the list hands to the page of a stored invoice. */
export interface StoredInvoice {
  invoiceId: string
  invoiceTypeCode: string
  invoiceImgName: string
  invoiceName: string
  if_employ?: string
}

/** What the list hands to the page of a new photo. */
export interface NewPhoto {
  /** The photo's address on the phone. */
  imgPath: string
  photo: File
  /** The kind that the employee has chosen, where the server does not tell it. */
  billTypeCode?: string
  invoiceName?: string
}
