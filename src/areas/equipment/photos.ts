import type { Shape } from '@/phone/camera/pictures'

/** How large a photo of a machine is sent. */
export const photoShape: Shape = { longest: 720, quality: 0.8 }
