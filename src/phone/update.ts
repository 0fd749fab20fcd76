import { confirm } from './dialogs'

/** Whether the server has a newer app, and with it no longer the code of this one's pages. */
async function outdated() {
  const own = document.querySelector('script[type=module][src]')?.getAttribute('src')
  try {
    const answer = await fetch('/', { cache: 'no-store' })
    return answer.ok && !!own && !(await answer.text()).includes(own)
  } catch {
    return false
  }
}

/** When a page's code does not come because the app was updated, only a new start brings it. */
export async function offerUpdate() {
  if (!(await outdated())) return
  const text = '应用已更新，需要重新打开。其他页面上未提交的内容不会保留。'
  if (await confirm(text, { buttons: ['稍后', '重新打开'] })) location.reload()
}
