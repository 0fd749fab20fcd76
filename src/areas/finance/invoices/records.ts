/** The categories of invoices. Each kind has a default, which the employee can change. */
export const categories = ['增值税票', '定额票', '出行票'] as const

/** A stored invoice. Its fields depend on its kind; all values are texts. */
export interface Invoice {
  id: string
  /** The name of its kind. */
  invoiceName: string
  /** The key of its fields in `templates`. */
  invoiceTypeCode: string
  /** The file name of the photo, below `settings.invoiceUrl`. */
  invoiceImgName: string
  /** The category. */
  invoiceType: string
  /** Such as "¥120.00". */
  invoiceMoney: string
  remark: string
  photoDate: string
  /** "已使用" if it is part of an expense claim and can no longer be changed. Only in the second wallet. */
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

  /** Also for a flight. */
  train_num?: string
  seat_category?: string
  starting_station?: string
  destination_station?: string
  trainTicket_go_date?: string
  trainTicket_passenger_name?: string
  taxiReceipt_vehicle_num?: string
  taxiReceipt_up_below_time?: string
}

/** Whether it is part of an expense claim. */
export const isUsed = ({ if_employ }: { if_employ?: string }) => if_employ === '已使用'

/** A line of a VAT invoice. */
export interface GoodsLine {
  name: string
  price: string
  money: string
  taxRate: string
  taxTotal: string
  /** The id of a stored line. */
  listDetailId?: string
}

/** The recognised fields in the first wallet, which depend on the kind. */
export interface ChosenRead {
  /** VAT invoices. Each list is a column of the goods, with one line per entry. */
  vat_invoice_issue_date?: string
  vat_invoice_total_cover_tax_digits?: string
  vat_invoice_daima?: string
  vat_invoice_haoma?: string
  vat_invoice_total?: string
  vat_invoice_tax_total?: string
  vat_invoice_correct_code?: string
  vat_invoice_payer_name?: string
  vat_invoice_rate_payer_id?: string
  vat_invoice_payer_addr_tell?: string
  vat_invoice_payer_bank_account?: string
  vat_invoice_seller_name?: string
  vat_invoice_seller_id?: string
  vat_invoice_zhuan_yong_flag?: string
  vat_invoice_goods_list?: string
  vat_invoice_electrans_unit_price?: string
  vat_invoice_price_list?: string
  vat_invoice_tax_rate_list?: string
  vat_invoice_tax_list?: string
  /** Train tickets. */
  ticket_rates?: string
  ticket_num?: string
  train_num?: string
  seat_category?: string
  starting_station?: string
  destination_station?: string
  date?: string
  name?: string
  /** Taxi receipts. */
  Date?: string
  Fare?: string
  InvoiceCode?: string
  InvoiceNum?: string
  TaxiNum?: string
  Time?: string
  /** Invoices for a fixed amount, which is written in Chinese numerals. */
  invoice_rate?: string
  invoice_code?: string
  invoice_number?: string
}
/** The recognised fields in the second wallet. */
export interface DetectedRead {
  date?: string
  code?: string
  number?: string
  total?: string
  pretax_amount?: string
  tax?: string
  check_code?: string
  buyer?: string
  buyer_tax_id?: string
  buyer_addr_tel?: string
  buyer_bank_account?: string
  seller?: string
  seller_tax_id?: string
  vehicle_number?: string
  seat?: string
  station_geton?: string
  station_getoff?: string
  time?: string
  /** The passenger. */
  name?: string
  license_plate?: string
}
export type Read = ChosenRead & DetectedRead

/** The parameters of a stored invoice's page. */
export interface StoredInvoice {
  invoiceId: string
  invoiceTypeCode: string
  invoiceImgName: string
  invoiceName: string
  if_employ?: string
}

/** The parameters of the page for a new photo. */
export interface NewPhoto {
  /** The local address of the photo. */
  imgPath: string
  photo: File
  /** The kind, if the employee has chosen it. */
  billTypeCode?: string
  invoiceName?: string
}
