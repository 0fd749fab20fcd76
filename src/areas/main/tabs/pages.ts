/*
 * Registers the main window and three tabs, which share one component and differ by `tab`, a key
 * of `menus`.
 */
import { page, type Pages } from '@/phone/windows'

export default {
  main: () => import('./MainWindow.vue'),
  'tab-webview-approve': page(() => import('./MenuTab.vue'), { tab: 'approve' }),
  'tab-webview-count': page(() => import('./MenuTab.vue'), { tab: 'query' }),
  'tab-webview-service': page(() => import('./MenuTab.vue'), { tab: 'service' }),
} satisfies Pages
