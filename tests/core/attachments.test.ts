import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { main } from '@/core/backends'
import { useAttachments } from '@/core/attachments'
import { closeWindows } from '@/phone/windows'
import AttachmentPicker from '@/ui/files/AttachmentPicker.vue'
import Page from '@/ui/page/Page.vue'
import { refuse } from '../../sandbox/company'
import { net, nextFiles, startApp } from '../app'
import { agree, toasted } from '../hands'

const file = (name: string, size = 2000) => new File([new Uint8Array(size)], name)

async function pick(one: File) {
  nextFiles(one)
  await page.getByRole('button', { name: '上传附件' }).click()
}

/** A form that only has attachments. */
async function openForm() {
  const closed = vi.fn()
  async function submit() {
    const done = await attachments.sendAfter(async () => {
      const reply = await main.change('trial/insert')
      return { ...reply, key: { pcInfoId: reply.bean?.pcInfoId } }
    })
    if (done) closed()
  }
  const attachments = useAttachments('trial/doUpload')
  const company = await startApp({
    page: () =>
      h(Page, { title: '排产信息' }, () => [
        h(AttachmentPicker, { attachments }),
        h('button', { onClick: submit }, '保存'),
      ]),
  })
  const records: string[] = []
  const stored: string[] = []
  company.main('trial/insert', () => ({ bean: { pcInfoId: records.push('record') } }))
  company.main('trial/doUpload', ({ pcInfoId }, { files }) => {
    if (files[0]!.name.endsWith('.exe')) return refuse('文件类型不允许')
    stored.push(`${pcInfoId} ${files[0]!.name}`)
    return new Response('')
  })
  return { attachments, records, stored, closed, save: () => page.getByRole('button', { name: '保存' }).click() }
}

test('a form without documents closes with its save', async () => {
  const { closed, save, records } = await openForm()
  net.answer = () => new Response('', { status: 500 })
  await save()
  await toasted('网络连接失败')
  expect(closed).not.toHaveBeenCalled()
  net.answer = undefined
  await save()
  await agree('保存的“排产信息”没有收到答复')
  await expect.poll(() => closed.mock.calls).toHaveLength(1)
  expect(records).toHaveLength(1)
})

test('what failed to upload is told and sent again, the record is not', async () => {
  const { closed, save, records, stored } = await openForm()
  await pick(file('大图.zip', 5 * 1024 * 1024 + 1))
  await expect.element(page.getByText('超过5MB')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  for (const name of ['合同.pdf', '工具.exe', '图纸.dwg']) await pick(file(name))

  await save()
  await expect.element(page.getByText('文件类型不允许')).toBeVisible()
  await expect.element(page.getByText('资料已保存')).toBeVisible()
  await expect.poll(() => stored).toEqual(['1 合同.pdf', '1 图纸.dwg'])
  expect(closed).not.toHaveBeenCalled()

  await page.getByRole('button', { name: '删除工具.exe' }).click()
  await pick(file('工具.zip'))
  net.answer = () => new Response('', { status: 413 })
  await save()
  await expect.element(page.getByText('附件可能没有上传')).toBeVisible()
  net.answer = undefined
  await save()
  await expect.poll(() => closed.mock.calls).toHaveLength(1)
  expect(stored).toEqual(['1 合同.pdf', '1 图纸.dwg', '1 工具.zip'])
  expect(records).toHaveLength(1)
})

test('who leaves during the upload has agreed to add the documents again: it ends', async () => {
  const { save, stored } = await openForm()
  await pick(file('合同.pdf'))
  let arrive = () => {}
  const line = new Promise<void>((free) => (arrive = free))
  net.answer = async ({ url }) => void (url.includes('doUpload') && (await line))
  await save()
  await expect.poll(() => net.sent.some((one) => one.includes('doUpload'))).toBe(true)
  closeWindows()
  await toasted('已停止上传')
  arrive()
  await expect.poll(() => net.open).toBe(0)
  expect(stored).toEqual([])
})

test('files are stored under names of their own, which show their true endings', async () => {
  const { closed, save, stored, attachments } = await openForm()
  attachments.stored = ['<a onclick="downFile(\'x?fileName=合同.pdf\')">合同.pdf</a>']
  for (const name of ['合同.pdf', '合同.pdf', '报价\u202Efdp.doc', 'image.jpg', 'image.jpg']) await pick(file(name))
  await save()
  await expect.poll(() => closed.mock.calls).toHaveLength(1)
  expect(stored.slice(0, 3)).toEqual(['1 合同(2).pdf', '1 合同(3).pdf', '1 报价fdp.doc'])
  expect(new Set(stored).size).toBe(5)
  expect(stored).not.toContain('1 image.jpg')
})
