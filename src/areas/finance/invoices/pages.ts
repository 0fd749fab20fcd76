import { page, type Pages } from '@/phone/windows'

// Two wallets with the same three pages; the server's menu decides which of them an employee has.
const list = () => import('./InvoiceList.vue')
const added = () => import('./NewInvoice.vue')
const stored = () => import('./StoredInvoice.vue')

export default {
  'service/invoicelist': page(list, { wallet: 'chosen' }),
  'service/invoice_pz_details': page(added, { wallet: 'chosen' }),
  'service/invoicedetails': page(stored, { wallet: 'chosen' }),
  'service/pxm_invoicelist': page(list, { wallet: 'told' }),
  'service/pxm_invoice_pz_details': page(added, { wallet: 'told' }),
  'service/pxm_invoicedetails': page(stored, { wallet: 'told' }),
} satisfies Pages
