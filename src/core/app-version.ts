import { shallowRef } from 'vue'
import { main, newest, type Options } from './backends'
import { settings } from './settings'

/** The newest package of the app. */
export interface AppVersion {
  appVersionNum: string
  /** What it brings. */
  appVersionInfo?: string
  /** Its size in kilobytes. */
  appVersionData?: number | string
}

/** The newest version that the server has reported. */
export const newestVersion = shallowRef<AppVersion>()
export const isOutdated = () => !!newestVersion.value && newestVersion.value.appVersionNum !== settings.appVersion

const latest = newest()
/** With an employee's number, the reply also has the portrait, a PNG as base64 text. */
export async function askVersion(fields: { empNo?: string } = {}, options: Options = {}) {
  const request = main.read<{ photo?: string }, AppVersion>('myinfo/getAppVersionInfo', fields, {
    method: 'POST',
    waiting: false,
    refusal: false,
    ...options,
  })
  const version = (await latest(request))?.object
  if (version) newestVersion.value = version
  return request
}
