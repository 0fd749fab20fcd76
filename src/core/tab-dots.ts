import { reactive } from 'vue'
import { forApp } from '@/phone/owner'
import { main, newest } from './backends'
import { session } from './session'
import { settings } from './settings'

interface News {
  approve: boolean
  service: boolean
  my: boolean
}
const none: News = { approve: false, service: false, my: false }
/** The dots on the tab bar, which tell that something waits for the user. */
export const news = reactive({ ...none })
export const clearNews = () => Object.assign(news, none)

const latest = { tasks: newest(), version: newest(), messages: newest() }

async function askTasks() {
  const question = main.read(
    'app/push/getuNNumByEmpAndCode',
    { empNo: session.username },
    { waiting: false, refusal: false },
  )
  const rows = (await latest.tasks(question))?.beans
  if (rows) news.approve = rows.length > 0
}

async function askVersion() {
  const silent = { waiting: false, refusal: false, failure: false, method: 'POST' } as const
  const version = (await latest.version(main.read('myinfo/getAppVersionInfo', {}, silent)))?.object
  if (version) news.my = version.appVersionNum !== settings.appVersion
}

async function askMessages() {
  const silent = { waiting: false, refusal: false, failure: false } as const
  const question = main.read('app/push/getuNNumByEmpAndCodeService', { empNo: session.username }, silent)
  const reply = await latest.messages(question)
  if (reply && !reply.lost) news.service = Number(reply.object?.COUNT) > 0
}

/** Updates all three dots; one whose request fails stays as it was. */
export function setHomeBtnBadge() {
  for (const ask of [askTasks, askVersion, askMessages]) void forApp(ask)
}
