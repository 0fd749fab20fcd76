import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { uploadPhotos } from '@/core/attachments'
import { confirm } from '@/phone/dialogs'
import { net, screen, startApp } from '../app'
import { toasted } from '../hands'

test('a question can be answered during an upload, and one that stalls be called off', async () => {
  const photo = { file: new File([new Uint8Array(500)], '1.jpg') }
  const arrived: boolean[] = []
  const save = async () => arrived.push(await uploadPhotos([photo], 'x/doUpload', {}, '上传失败~'))
  await startApp({ page: () => h('button', { onClick: save }, '保存') })
  net.answer = () => new Promise(() => {})
  await screen().getByRole('button', { name: '保存' }).click()
  const left = confirm('要离开吗？')
  await page.getByRole('button', { name: '取消' }).click()
  expect(await left).toBe(false)

  await page.getByText('停止上传').click()
  await toasted('已停止上传')
  expect(arrived).toEqual([false])
  net.answer = () => Response.json({ returnCode: 0 })
  await screen().getByRole('button', { name: '保存' }).click()
  await expect.poll(() => arrived).toEqual([false, true])
})
