import type { Shape } from '@/phone/camera/pictures'

/** The size at which photos of machines are sent. */
export const photoShape: Shape = { longest: 720, quality: 0.8 }
