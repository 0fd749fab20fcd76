/*
 * Maps the page addresses of both invoice wallets to the same three views, loaded on demand. The
 * `wallet` parameter tells a view which entry of `wallets` supplies its actions, templates and
 * recognition.
 */
import { page, type Pages } from '@/phone/windows'

// The two wallets have the same three pages.
const list = () => import('./InvoiceList.vue')
const added = () => import('./NewInvoice.vue')
const stored = () => import('./StoredInvoice.vue')

export default {
  'service/invoicelist': page(list, { wallet: 'chosen' }),
  'service/invoice_pz_details': page(added, { wallet: 'chosen' }),
  'service/invoicedetails': page(stored, { wallet: 'chosen' }),
  'service/pxm_invoicelist': page(list, { wallet: 'detected' }),
  'service/pxm_invoice_pz_details': page(added, { wallet: 'detected' }),
  'service/pxm_invoicedetails': page(stored, { wallet: 'detected' }),
} satisfies Pages
