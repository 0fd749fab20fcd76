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

/** Saves goods lines: new ones with their invoice's key, stored ones with their own. True when the server took them. */
export async function saveLines(lines: (GoodsLine & { invoiceId?: string; id?: string })[]) {
  const { ok } = await main.change('ocr/insertInvoiceListDetail', lines, {
    body: 'json',
    timeout: 30_000,
    success: notRefused,
  })
  return ok
}
