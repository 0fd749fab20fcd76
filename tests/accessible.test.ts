// Checks every page against WCAG 2.2 AA with axe-core, or only those in VITE_PAGES, a comma-separated list of folders or
// page paths (`src/areas/safety/hazards,service/aqhb/`).
import { expect, test } from 'vitest'
import { closeDialogs } from '@/phone/dialogs'
import { waits } from '@/phone/waiting'
import { closeWindows, loadPage, openWindow, type Pages } from '@/phone/windows'
import { pages } from '@/pages'
import { screen, startApp } from './app'
import { barriers } from './axe'
import { settle } from './visits'

const areas = import.meta.glob<Pages>('/src/areas/**/pages.ts', { eager: true, import: 'default' })
const wanted: string[] = (import.meta.env.VITE_PAGES ?? '').split(',')
const folders = Object.entries(areas)
  .map(([file, own]): [string, string[]] => [
    file.split('/').slice(3, -1).join('/'),
    Object.keys(own).filter((path) => wanted.some((start) => path.startsWith(start) || file.startsWith(`/${start}`))),
  ])
  .filter(([, paths]) => paths.length)

test.each(folders)('every page of %s can be read and used by all', async (_, paths) => {
  await startApp({ page: 'login', as: '90001' })
  // They are loaded at once, which is faster.
  await Promise.all(
    paths.map((path) => pages[path]!).map((page) => (typeof page === 'function' ? page() : page.load())),
  )
  const found: string[] = []
  const seen = new Set<unknown>()
  for (const path of paths) {
    const own = openWindow(path, {}, { fresh: true })
    await loadPage(own)
    // A component with several paths is checked once.
    if (!seen.has(own.component)) {
      seen.add(own.component)
      await settle()
      await closeDialogs()
      const page = document.querySelector('#app > .window:not([inert])')
      if (page) for (const barrier of await barriers(page)) found.push(`${path} ${barrier}`)
    }
    waits.length = 0
    closeWindows()
  }
  expect(found).toEqual([])
})

// The tests above open pages without parameters, where they show no record. This one has one.
test.skipIf(wanted[0])('so can the login page, and a task with its record', async () => {
  await startApp({ page: 'login', as: '' })
  await expect.element(screen().getByPlaceholder('请输入账号')).toBeVisible()
  expect(await barriers(screen().element())).toEqual([])
  await startApp({ page: 'approve/approve-list-c', params: { title: '发运单', serviceId: 'FYDSH' } })
  const task = screen().getByRole('button', { name: /承运/ }).first()
  await expect.element(task).toBeVisible()
  expect(await barriers(screen().element())).toEqual([])
  await task.click()
  await expect.element(screen().getByRole('heading', { name: '审批记录' })).toBeVisible()
  expect(await barriers(screen().element())).toEqual([])
})
