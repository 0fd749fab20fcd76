import { refuse } from '../company'
import { roleCodes } from './machines'

export const denied = refuse('您没有此操作的权限')
export const gone = refuse('记录不存在或已被删除')
export const noMachine = refuse('设备不存在，请联系管理员!')
export const badPhoto = refuse('照片无法识别，请重新拍摄')
/** The reply to 督办: −1 if nobody is responsible. */
export const urged = (told: boolean) => ({ object: told ? 1 : -1 })

export const isPhoto = (text = '') => text.startsWith('/9j/')
export const byId = <T extends { id: string }>(records: T[], id?: string) => records.find((one) => one.id === id)

/** A cell of 设备管理; without `roles` for operators and all who hold an equipment role. */
export const cell = (text: string, page: string, roles = ['worker', 'factory', ...roleCodes]) => {
  const url = `service/equipment/${page}`
  return { id: url, url, text, group: '设备管理', roles }
}
