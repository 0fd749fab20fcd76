import { page, type Pages } from '@/phone/windows'

const application = () => import('./LoanForm.vue')

export default {
  'service/jiekuan': application,
  'service/jiekuan1': page(application, { bond: true }),
} satisfies Pages
