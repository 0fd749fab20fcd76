import { page, type Pages } from '@/phone/windows'

// Quotations and transport requests share the pages in this folder, which differ by `kind`. Each page exists in two
// versions: from the cards, head and lines are edited in one window; from the table, first the head and then the lines.
const cards = () => import('./DocumentCards.vue')
const editor = () => import('./DocumentEditor.vue')
const table = () => import('./DocumentTable.vue')
const head = () => import('./HeadForm.vue')
const lines = () => import('./LineTable.vue')
const quotationLine = () => import('./quotation/QuotationLine.vue')
const quotationView = () => import('./quotation/QuotationView.vue')
const goodsLine = () => import('./transport/GoodsLine.vue')
const transportView = () => import('./transport/TransportView.vue')

export default {
  'service/price_head-query': page(cards, { kind: 'quotation' }),
  'service/add-pricehead2': page(editor, { kind: 'quotation' }),
  'service/edit-pricehead2': page(editor, { kind: 'quotation', edit: true, mail: 'preview' }),
  'service/edit-pricehead3': page(editor, { kind: 'quotation', edit: true, mail: 'direct' }),
  'service/add-pricedetail2': page(quotationLine, { cards: true }),
  'service/edit-pricedetail2': page(quotationLine, { cards: true, edit: true }),
  'service/view-pricehead': page(quotationView, { preview: true }),
  'service/view-pricehead3': quotationView,
  'service/Pack-Preview3': () => import('./quotation/QuotationLetter.vue'),

  'service/price_head-query2': page(table, { kind: 'quotation' }),
  'service/add-pricehead': page(head, { kind: 'quotation' }),
  'service/edit-pricehead': page(head, { kind: 'quotation', edit: true }),
  'service/pricehead_sub': page(lines, { kind: 'quotation' }),
  'service/add-pricedetail': quotationLine,
  'service/edit-pricedetail': page(quotationLine, { edit: true }),
  'service/pricehead-view': () => import('./quotation/QuotationTrails.vue'),

  'service/transport_head-query': page(cards, { kind: 'transport' }),
  'service/add-transporthead2': page(editor, { kind: 'transport' }),
  'service/edit-transporthead2': page(editor, { kind: 'transport', edit: true }),
  'service/add-transportdetail2': page(goodsLine, { cards: true }),
  'service/edit-transportdetail2': page(goodsLine, { cards: true, edit: true }),
  'service/view-transporthead': page(transportView, { cards: true }),

  'service/transport_head-query2': page(table, { kind: 'transport' }),
  'service/add-transporthead': page(head, { kind: 'transport' }),
  'service/edit-transporthead': page(head, { kind: 'transport', edit: true }),
  'service/transpordetail-sub': page(lines, { kind: 'transport' }),
  'service/add-transportdetail': goodsLine,
  'service/edit-transportdetail': page(goodsLine, { edit: true }),
  'service/transport-head-view': transportView,
} satisfies Pages
