/*
 * Registers the trip form under its page address, loaded on demand.
 */
import type { Pages } from '@/phone/windows'

export default {
  'count/chuchai': () => import('./TripForm.vue'),
} satisfies Pages
