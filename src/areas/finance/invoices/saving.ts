import { ref } from 'vue'
import { main, notRefused } from '@/core/backends'
import { useTwoSteps } from '@/core/requests/two-steps'
import type { Form } from '@/ui/fields/form'
import type { GoodsLine, Invoice } from './records'
import { barePercent, type TemplateField } from './templates'

/** The fields to save. Fields that are hidden for this kind of invoice are left out, so that the server keeps them. */
export function shownFields(form: Form, template: TemplateField[]) {
  const shown = template.filter((field) => !field.label || form.shown.includes(field))
  const fields = form.toSend(shown.map(({ name }) => name))
  if (fields.invoice_taxRate) fields.invoice_taxRate = barePercent(fields.invoice_taxRate)
  return fields
}

/** The goods lines of a VAT invoice, which are saved after it. */
export function useGoodsLines() {
  const lines = ref<GoodsLine[]>([])
  const steps = useTwoSteps('货物明细还没有保存，离开后需要重新填写', () => lines.value.length > 0)
  /** The answer for new lines was lost: if they were saved, they have ids now. */
  let uncertain = false

  /** Stored lines are sent with their id, new ones with that of the invoice. */
  async function send(invoiceId: string) {
    if (uncertain) {
      const fields = { id: invoiceId }
      const reply = await main.read<Invoice, GoodsLine[]>('ocr/getDetailById', fields, { method: 'POST' })
      if (!reply.ok) return reply
      const stored = Array.isArray(reply.object) ? reply.object : []
      for (const [at, line] of lines.value.entries()) line.listDetailId = stored[at]?.listDetailId
    }
    const sent = lines.value.map(({ name, price, money, taxRate, taxTotal, listDetailId: id }) => ({
      name,
      price,
      money,
      taxRate,
      taxTotal,
      ...(id ? { id } : { invoiceId }),
    }))
    // The reply may have no code.
    const options = { body: 'json', timeout: 30_000, success: notRefused, idempotent: true } as const
    const reply = await main.change('ocr/insertInvoiceListDetail', sent, options)
    uncertain = reply.lost && lines.value.some(({ listDetailId }) => !listDetailId)
    return reply
  }
  return { lines, saveInvoice: steps.first, saveLines: (invoiceId: string) => steps.second(() => send(invoiceId)) }
}
