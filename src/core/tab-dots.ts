import { computed, reactive } from 'vue'
import { forApp } from '@/phone/owner'
import { askVersion, isOutdated } from './app-version'
import { main, newest } from './backends'
import { session } from './session'

const none = { approve: false, service: false }
/** The dots on the tab bar, for tabs where something waits for the user. */
export const news = reactive({ ...none, my: computed(isOutdated) })
export const clearNews = () => Object.assign(news, none)

const latest = { tasks: newest(), messages: newest() }

async function askTasks() {
  const request = main.read(
    'app/push/getuNNumByEmpAndCode',
    { empNo: session.username },
    { waiting: false, refusal: false },
  )
  const rows = (await latest.tasks(request))?.beans
  if (rows) news.approve = rows.length > 0
}

async function askMessages() {
  const silent = { waiting: false, refusal: false, failure: false } as const
  const request = main.read('app/push/getuNNumByEmpAndCodeService', { empNo: session.username }, silent)
  const reply = await latest.messages(request)
  if (reply && !reply.lost) news.service = Number(reply.object?.COUNT) > 0
}

/** Updates all three dots; one whose request fails stays as it was. */
export function setHomeBtnBadge() {
  void forApp(askTasks)
  void forApp(() => askVersion({}, { failure: false }))
  void forApp(askMessages)
}
