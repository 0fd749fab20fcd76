export { toService } from '@/core/service-tab'
