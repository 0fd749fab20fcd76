/*
 * Maps two paths to components that are imported on demand.
 */
import type { Pages } from '@/phone/windows'

export default {
  'service/pay': () => import('./OneChannel.vue'),
  'service/pay2': () => import('./BothChannels.vue'),
} satisfies Pages
