/*
 * Reads the types of high-risk work from `safety`, with `waiting` off.
 */
import { safety } from '@/core/backends'

export const selectType = () => safety.read('app/highRiskRecord/selectType', {}, { waiting: false })
