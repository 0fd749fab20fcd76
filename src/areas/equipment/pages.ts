import { page, type Pages } from '@/phone/windows'

const scanner = () => import('./MachineScanner.vue')

export default {
  'service/equipment/erweima': scanner,
  'service/equipment/inspection/erweima': page(scanner, { title: '机器二维码扫描', gallery: true }),
} satisfies Pages
