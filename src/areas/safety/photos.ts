import dayjs from 'dayjs'
import type { Shape } from '@/phone/camera/pictures'

/** The time that is written on a photo. */
const getDate = () => dayjs().format('YYYY年MM月DD日  H时m分s秒')

/** The `shape` of every photo that is evidence: 480 px wide, with the time at which it was added. */
export const stamped = (): Shape => ({ width: 480, stamp: getDate() })
