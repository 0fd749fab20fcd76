/*
 * Registers no pages: the map is empty, yet checked against `Pages`.
 */
import type { Pages } from '@/phone/windows'

export default {} satisfies Pages
