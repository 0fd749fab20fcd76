import { page, type Pages } from '@/phone/windows'

// A customer has mines and years, a mine has faces, a face has devices: `profiles/levels/` describes each level.
const list = (level: string) => page(() => import('./profiles/LevelList.vue'), { level })
const form = (level: string, mode: 'add' | 'edit') => page(() => import('./profiles/LevelForm.vue'), { level, mode })
const order = () => import('./orders/OrderForm.vue')

export default {
  'service/customer-file-entry': list('customers'),
  'service/add-customer': form('customers', 'add'),
  'service/edit-customer': form('customers', 'edit'),
  'service/customer_sub': list('mines'),
  'service/add-customer-sub': form('mines', 'add'),
  'service/edit-customer-sub': form('mines', 'edit'),
  'service/query-produce-situation': list('years'),
  'service/add-product-situation': form('years', 'add'),
  'service/edit-product-situation': form('years', 'edit'),
  'service/coal-workFace': list('faces'),
  'service/add-coal-workFace': form('faces', 'add'),
  'service/edit-coal-workFace': form('faces', 'edit'),
  'service/workFace-device': list('devices'),

  'service/customer-file-query': () => import('./profiles/CustomerQuery.vue'),
  'service/view-produce-situation': () => import('./profiles/CustomerView.vue'),
  'service/view-coal-workFace': () => import('./profiles/MineView.vue'),

  'service/pcinfo': () => import('./orders/OrderTable.vue'),
  'service/pcinfo-add': order,
  'service/pcinfo-edit': page(order, { edit: true }),
  'service/pcinfo-view': () => import('./orders/OrderView.vue'),
  'count/xmz-list': () => import('./orders/ProjectLog.vue'),
  'count/xmz-detail': () => import('./orders/ProjectView.vue'),

  'my/dateinput': () => import('./dates/AcceptanceDates.vue'),
  'my/eqmcheck': () => import('./dates/BookingDates.vue'),

  // Not opened by other pages, but possibly by a menu.
  'service/customer-info-sub': () => import('./profiles/MinePicker.vue'),
  'service/0000workFace-device': list('devices'),
  'service/add-workFace-device': form('olderDevices', 'add'),
  'service/edit-workFace-device': form('olderDevices', 'edit'),
  'static/1': page(order, { bareUpload: true }),
} satisfies Pages
