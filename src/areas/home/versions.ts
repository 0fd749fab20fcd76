import { main } from '@/core/backends'

/** The newest package of the app, as the server tells it. */
export interface AppVersion {
  appVersionNum: string
  /** What it brings. */
  appVersionInfo?: string
  /** Its size in kilobytes. */
  appVersionData?: number | string
}

/** With an employee's number the reply brings his portrait too, a PNG as base64 text. */
export const askVersion = (fields: { empNo?: string } = {}) =>
  main.read<{ photo?: string }, AppVersion>('myinfo/getAppVersionInfo', fields, {
    method: 'POST',
    waiting: false,
    refusal: false,
  })
