import { page, type Pages } from '@/phone/windows'

// Most pages exist in two versions: one is opened from a table, the other (`cards`) from a list of cards.
const head = () => import('./entry/HeadForm.vue')
const headAndLines = () => import('./entry/ContractEditor.vue')
const line = () => import('./entry/LineForm.vue')
const cards = () => import('./review/ReviewCards.vue')
const tabs = () => import('./review/ContractTabs.vue')
const view = () => import('./review/ContractView.vue')
const presigned = () => import('./presigned/PresignedForm.vue')

export default {
  'service/contract-query2': () => import('./entry/ContractTable.vue'),
  'service/add-contract': head,
  'service/edit-contract': page(head, { edit: true }),
  'service/contractdetail_sub': () => import('./entry/LineTable.vue'),
  'service/add-contractdetail': line,
  'service/edit-contractdetail': page(line, { edit: true }),

  'service/contract-query': () => import('./entry/ContractCards.vue'),
  'service/add-contract2': headAndLines,
  'service/edit-contract2': page(headAndLines, { edit: true }),
  'service/add-contractdetail2': page(line, { cards: true }),
  'service/edit-contractdetail2': page(line, { cards: true, edit: true }),

  'service/contract_confirm2': () => import('./review/ConfirmTable.vue'),
  'service/contract_confirm': page(cards, {
    title: '销售合同确认',
    action: 'contract/getAll',
    opens: 'contract_confirm_detail2',
  }),
  'service/contract_confirm_detail2': tabs,
  'service/contract-view': view,

  'service/contract-email2': () => import('./review/MailTable.vue'),
  'service/contract-email': page(cards, {
    title: '销售合同邮件发送',
    action: 'contract/getAllEmail',
    opens: 'contract_email_detail2',
  }),
  'service/contract_email_detail2': page(tabs, { mail: true }),
  'service/contract-view-Email': page(view, { mail: true }),
  'service/Pack-Preview2': () => import('./review/ContractLetter.vue'),

  'service/Pack-email2': () => import('./receipts/DeliveryTable.vue'),
  'service/Pack-email': () => import('./receipts/DeliveryCards.vue'),
  'service/Pack-Preview': () => import('./receipts/ReceiptLetter.vue'),

  'service/saleContract': () => import('./presigned/PresignedTable.vue'),
  'service/saleContract-add': page(presigned, { mode: 'add' }),
  'service/saleContract-edit': page(presigned, { mode: 'edit' }),
  'service/saleContract-change': page(presigned, { mode: 'change' }),
  'service/saleContract-view': () => import('./presigned/PresignedView.vue'),
} satisfies Pages
