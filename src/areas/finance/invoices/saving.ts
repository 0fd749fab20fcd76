import { main, notRefused } from '@/core/backends'
import type { Form } from '@/ui/fields/form'
import type { GoodsLine } from './records'
import { barePercent, type TemplateField } from './templates'

/** The fields as they are saved: what this kind of invoice does not show stays as the server has it. */
export function shownFields(form: Form, template: TemplateField[]) {
  const shown = template.filter((field) => !field.label || form.shown.includes(field))
  const fields = form.sent(shown.map(({ name }) => name))
  if (fields.invoice_taxRate) fields.invoice_taxRate = barePercent(fields.invoice_taxRate)
  return fields
}

/**
 * Saves goods lines: those of a new invoice, which `invoiceId` names, or stored ones by their own keys. True when the
 * server took them.
 */
export async function saveLines(lines: GoodsLine[], invoiceId?: string) {
  const sent = lines.map(({ name, price, money, taxRate, taxTotal, listDetailId: id }) => ({
    name,
    price,
    money,
    taxRate,
    taxTotal,
    ...(invoiceId ? { invoiceId } : { id }),
  }))
  // The server owes no code for these.
  const options = { body: 'json', timeout: 30_000, success: notRefused } as const
  return (await main.change('ocr/insertInvoiceListDetail', sent, options)).ok
}
