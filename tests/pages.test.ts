import { expect, test } from 'vitest'
import { closeDialogs } from '@/phone/dialogs'
import { waits } from '@/phone/waiting'
import { closeWindows, openWindow, type PhoneWindow, windows } from '@/phone/windows'
import { pages } from '@/pages'
import { net, startApp } from './app'
import { collectErrors, idle, settle } from './visits'

const errors = collectErrors()

/** A page shows its title, or any text if it is inside another page. */
function showsItself({ id }: PhoneWindow) {
  const page = document.querySelector(`[data-window="${id}"]`)
  return !!(page?.querySelector('.header') ? page.querySelector('.header-title') : page)?.textContent?.trim()
}

async function faultsOf(paths: string[]) {
  errors.length = 0
  const opened = paths.map((path) => openWindow(path, {}, { fresh: true }))
  await settle(() => windows.every((w) => w.component || w.failure))
  const faults = [...errors]
  if (!idle()) faults.push('still waits for an answer')
  for (const w of opened) {
    if (w.closed && opened.length > 1) faults.push('closed by another page')
    if (!w.closed && !showsItself(w)) faults.push('shows no header')
  }
  waits.length = 0
  closeWindows()
  await closeDialogs()
  return faults
}

const envelope = { returnCode: 0, returnMessage: '', bean: null, beans: null, object: null }

test.each([
  ['in a company at work', undefined],
  ['without a network', () => Promise.reject(new TypeError('Failed to fetch'))],
  ['when every request is refused', () => Response.json({ ...envelope, returnCode: 1, returnMessage: '没有权限' })],
  ['when replies lack their lists and records', () => Response.json(envelope)],
])('every page opens %s', { timeout: 900_000 }, async (_, answer) => {
  await startApp({ page: 'login' })
  net.answer = answer
  const faulty: string[] = []
  const paths = ['login', ...Object.keys(pages)]
  // Opens many pages at once; after an error one by one, to find the page.
  for (let at = 0; at < paths.length; at += 10) {
    const some = paths.slice(at, at + 10)
    if (!(await faultsOf(some)).length) continue
    for (const path of some) for (const fault of await faultsOf([path])) faulty.push(`${path} ${fault}`)
  }
  expect(faulty).toEqual([])
})
