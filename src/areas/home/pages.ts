import { page, type Pages } from '@/phone/windows'

export default {
  'tab-webview-home': () => import('./HomeTab.vue'),
  'tab-webview-home-sub': () => import('./HomeList.vue'),
  'tab-webview-my': () => import('./MyTab.vue'),
  'tab-webview-my-temp': page(() => import('./MyTab.vue'), { standalone: true }),
} satisfies Pages
