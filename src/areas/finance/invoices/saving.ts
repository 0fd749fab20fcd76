import { main, notRefused } from '@/core/backends'
import type { Form } from '@/ui/fields/form'
import type { GoodsLine } from './records'
import { barePercent, type TemplateField } from './templates'

/** The fields to save: those that are hidden for this kind of invoice are left out, so the server keeps them. */
export function shownFields(form: Form, template: TemplateField[]) {
  const shown = template.filter((field) => !field.label || form.shown.includes(field))
  const fields = form.sent(shown.map(({ name }) => name))
  if (fields.invoice_taxRate) fields.invoice_taxRate = barePercent(fields.invoice_taxRate)
  return fields
}

/** Saves the goods lines of the new invoice `invoiceId` or, without it, stored lines by their own keys; true on success. */
export async function saveLines(lines: GoodsLine[], invoiceId?: string) {
  const sent = lines.map(({ name, price, money, taxRate, taxTotal, listDetailId: id }) => ({
    name,
    price,
    money,
    taxRate,
    taxTotal,
    ...(invoiceId ? { invoiceId } : { id }),
  }))
  // The server may answer these without a code.
  const options = { body: 'json', timeout: 30_000, success: notRefused } as const
  return (await main.change('ocr/insertInvoiceListDetail', sent, options)).ok
}
