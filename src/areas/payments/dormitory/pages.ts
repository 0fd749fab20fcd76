/*
 * Maps the dormitory paths to their components, each behind a dynamic import so that this map
 * loads none of them.
 */
import type { Pages } from '@/phone/windows'

export default {
  'service/checkInTable': () => import('./RequestList.vue'),
  'service/checkInConfirm': () => import('./RequestConfirmation.vue'),
  'service/checkInRegister': () => import('./CheckInList.vue'),
  'service/checkInRegisterDetail': () => import('./Registration.vue'),
  'service/rentsConfirm': () => import('./RenewalList.vue'),
} satisfies Pages
