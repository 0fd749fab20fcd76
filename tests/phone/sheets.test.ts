import { expect, test } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { goBack, openWindow, topWindow, useWindow } from '@/phone/windows'
import PagedList from '@/ui/lists/PagedList.vue'
import { usePaging } from '@/ui/lists/paging'
import BottomSheet from '@/ui/page/BottomSheet.vue'
import Page from '@/ui/page/Page.vue'
import { screen, startApp } from '../app'

test('a sheet lies in its window, pages its list, and goes back before the hooks of its page', async () => {
  const asked: string[] = []
  const shown = ref(true)
  const WithSheet = defineComponent(() => {
    const { beforeBack } = useWindow()
    beforeBack(() => void asked.push('older'))
    beforeBack(() => void asked.push('newer'))
    const pages = usePaging(async ({ pageNumber }) => ({
      ok: true,
      lost: false,
      returnMessage: '',
      beans: Array.from({ length: pageNumber < 3 ? 10 : 1 }, (_, at) => ({ name: `行${pageNumber}-${at}` })),
    }))
    const list = () => h(PagedList, { pages }, { default: ({ row }: any) => h('p', row.name) })
    const sheet = () => ({ show: shown.value, 'onUpdate:show': (now: boolean) => (shown.value = now), tall: true })
    return () => h(Page, { title: '表单' }, () => h(BottomSheet, sheet(), list))
  })
  await startApp({ page: () => h(WithSheet) })
  const form = topWindow()!
  await expect.element(screen().getByText('行3-0')).toBeVisible()

  // As when a notification is tapped.
  openWindow('approve/approve-list-c', { serviceId: 'FZSQ' })
  await screen().getByPlaceholder('搜索').click()
  await goBack(topWindow())
  await expect.element(screen().getByRole('dialog')).toBeVisible()

  await goBack()
  expect([shown.value, form.closed, asked]).toEqual([false, undefined, []])
  await expect.element(screen().getByRole('dialog')).not.toBeInTheDocument()
  await goBack()
  expect([form.closed, asked]).toEqual([true, ['newer', 'older']])
})
