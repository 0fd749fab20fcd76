import { effectScope, h, nextTick, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import type { Reply } from '@/core/backends'
import type { Photo } from '@/phone/pictures'
import { useChoices } from '@/ui/fields/choices'
import Page from '@/ui/page/Page.vue'
import PhotoField from '@/ui/files/PhotoField.vue'
import { nextFiles, screen, startApp } from '../app'
import { photo } from '../camera'

test('the keyboard covers neither the field in use nor the button', async () => {
  await startApp({ page: 'service/aqhb/bgt' })
  const field = screen().getByLabelText('问题描述')
  await field.click()
  const height = vi.spyOn(visualViewport!, 'height', 'get').mockReturnValue(innerHeight - 340)
  visualViewport!.dispatchEvent(new Event('resize'))
  const bottom = (element: Element) => element.getBoundingClientRect().bottom
  expect(bottom(screen().getByRole('button', { name: '提交' }).element())).toBeLessThanOrEqual(innerHeight - 340)
  expect(bottom(field.element())).toBeLessThan(innerHeight - 340)
  height.mockRestore()
  visualViewport!.dispatchEvent(new Event('resize'))
})

test('a photo that is sent at once can be sent again after a failure', async () => {
  const upload = vi.fn<(photo: Photo) => Promise<boolean>>()
  upload.mockResolvedValueOnce(false).mockResolvedValue(true)
  const photos = ref<Photo[]>([])
  const keep = () => ({ modelValue: photos.value, 'onUpdate:modelValue': (now: Photo[]) => (photos.value = now) })
  const field = { label: '证件照片', most: 1, sources: ['拍照'], shape: { longest: 100 }, upload }
  await startApp({ page: () => h(Page, { title: '证件' }, () => h(PhotoField, { ...field, ...keep() })) })
  nextFiles(await photo('red', 200, 100))
  await screen().getByRole('button', { name: '添加照片' }).click()
  await screen().getByRole('button', { name: '重新上传' }).click()
  await expect.element(screen().getByRole('button', { name: '重新上传' })).not.toBeInTheDocument()
  const [first, second] = upload.mock.calls.map(([sent]) => sent)
  expect(second!.picture).toBe(first!.picture)
  expect(first!.file).toBeInstanceOf(File)

  // Where there is room for one, the next takes its place.
  nextFiles(await photo('blue', 200, 100))
  await screen().getByRole('button', { name: '添加照片' }).click()
  await expect.poll(() => photos.value[0]?.picture).not.toBe(first!.picture)
  expect(photos.value).toHaveLength(1)
})

test('a pick list shows the answer for the choice of now, not a late one for an earlier choice', async () => {
  const answers: Record<string, (reply: Partial<Reply>) => void> = {}
  const factory = ref('')
  const scope = effectScope()
  const people = scope.run(() =>
    useChoices(
      (of) => new Promise<any>((resolve) => (answers[of] = resolve)),
      'EID',
      'NAME',
      () => factory.value,
    ),
  )!
  expect(people.state).toBe('known')
  factory.value = 'old'
  await nextTick()
  factory.value = 'new'
  await nextTick()
  answers.new!({ ok: true, beans: [{ EID: 7, NAME: '周海燕' }] })
  await nextTick()
  answers.old!({ ok: true, beans: [{ EID: 5, NAME: '刘大伟' }] })
  await nextTick()
  expect(people.rows).toEqual([{ text: '周海燕', value: '7' }])
  scope.stop()
})
