import { page, type Pages } from '@/phone/windows'

const transfers = (title: string, action: string, receive = false) =>
  page(() => import('./TransferPage.vue'), { title, action: `documenttransfer/${action}`, receive })

export default {
  'count/workorder': () => import('./WorkOrderPage.vue'),
  'service/workorder': page(() => import('./WorkOrderPage.vue'), { receive: true }),
  'count/xfreceive': transfers('需方收货', 'getTransferList'),
  'count/zzreceive': transfers('总装收货', 'getTransferFinalList'),
  'service/xfreceive': transfers('需方收货', 'getunTransferList', true),
  'service/zzreceive': transfers('总装收货', 'getunTransferFinalList', true),
  'service/storeConfirm': () => import('./StoreConfirmation.vue'),
  'service/door': () => import('./SiteReceipt.vue'),
} satisfies Pages
