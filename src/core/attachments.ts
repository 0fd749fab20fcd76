import { reactive, ref, watch } from 'vue'
import { alert, toast } from '@/phone/dialogs'
import { pickFile } from '@/phone/camera/pickers'
import { downloadFile } from '@/phone/files'
import { currentWindow } from '@/phone/owner'
import { fileAddress, isFile, parse } from './addresses'
import { type Fields, main, notRefused, type Reply } from './backends'
import { now } from './clock'
import { companyType, settings } from './settings'
import { useTwoSteps } from './requests/two-steps'

/**
 * Downloads an attachment from an address that a server has sent: it ends in "fileName=" and the name, which the server
 * expects to be encoded twice. Attachments of approvals also need their data source.
 */
export async function downFile(address: string, { approval = false } = {}) {
  const [before, ...rest] = address.split('fileName=')
  const name = rest.join('fileName=')
  const source = approval ? `&dataSource=${companyType() === 'YYDK' ? 'dataSource3' : 'dataSource1'}` : ''
  const from = rest.length ? `${before}fileName=${encodeURIComponent(encodeURIComponent(name))}${source}` : address
  const { href } = parse(from, settings.url) ?? {}
  return href && isFile(href, { sent: true }) ? downloadFile(href, name) : alert('下载失败！')
}

/** Downloads a file that a record names by its path in a folder. */
export async function downloadFrom(folder: string, path: unknown, name?: string) {
  const address = fileAddress(folder, path)
  return address ? downloadFile(address, name) : alert('下载失败！')
}

/** Ends an upload when its page is left: the user was told that he would have to add the files again. */
function untilLeft(page = currentWindow()) {
  const stop = new AbortController()
  watch(
    () => page?.closed,
    () => stop.abort('已停止上传'),
    { once: true, flush: 'sync' },
  )
  return stop
}

/**
 * Uploads the photos of a saved record, in one request as the parts "0", "1", …; true if they have arrived. Shows a
 * refusal as `refused`. After a lost answer, `earlier` finds out whether they are stored; not if the user has `stopped` the
 * upload, since he wants his page back at once.
 */
export async function uploadPhotos(
  photos: { file: File }[],
  action: string,
  fields: Fields,
  refused: string,
  earlier?: (stopped: boolean) => Promise<Reply | undefined>,
) {
  const parts = Object.fromEntries(photos.map(({ file }, at) => [at, file]))
  const stop = untilLeft()
  const { ok } = await main.change(
    action,
    { ...parts, ...fields },
    {
      body: 'multipart',
      timeout: false,
      stop,
      idempotent: true,
      waiting: photos.length ? '正在上传照片' : true,
      reply: 'any',
      success: notRefused,
      failure: photos.length ? '照片可能没有上传，请重新尝试一下' : undefined,
      refusal: () => toast(refused),
      earlier: async () => earlier?.(stop.signal.aborted),
    },
  )
  return ok
}

interface Attachment {
  file: File
  state: 'waiting' | 'sending' | 'failed'
}
const uploading = {
  body: 'multipart',
  timeout: false,
  idempotent: true,
  waiting: '正在上传附件',
  reply: 'any',
  success: notRefused,
  failure: '附件可能没有上传，请重新上传',
} as const
const most = 99
const largest = 5 * 1024 * 1024

/**
 * Attachments of a record: picked before it is saved, and uploaded afterwards with its key, one by one.
 *
 *     const attachments = useAttachments('pcinfo/doUpload')
 *     const done = await attachments.sendAfter(async () => {
 *       const reply = await main.change('pcinfo/insert', form)
 *       return { ...reply, key: { pcInfoId: reply.bean?.pcInfoId } }
 *     })
 *     if (done) back()
 *
 * If an upload fails, the form stays open; the next submit uploads the rest and does not save the record again. `dated`
 * puts the time before the names: for a form that does not know which files the record has already.
 */
export function useAttachments(action: string, { bare = false, dated = false } = {}) {
  const files = ref<Attachment[]>([])
  /** The files that the record has already, as HTML from the server (see `StoredFiles`). */
  const stored = ref<string[]>([])
  /** Key of the saved record, until its last file is uploaded. */
  const saved = ref<Fields>()
  let busy = false

  /** The servers store attachments by name: a second one of the same name would replace the first. */
  const names = new Set<string>()
  function withOwnName(file: File) {
    const [, picked, ending = ''] = /^(.*?)(\.[^.]*)?$/s.exec(file.name)!
    const base = dated ? `${now().format('YYYYMMDDHHmmss')}-${picked}` : picked
    const taken = (name: string) => names.has(name) || stored.value.some((html) => html.split(/['"=<>]/).includes(name))
    let name = base + ending
    for (let copy = 2; taken(name); copy++) name = `${base}(${copy})${ending}`
    names.add(name)
    return name === file.name ? file : new File([file], name, { type: file.type })
  }

  async function pick() {
    const file = await pickFile()
    if (!file) return
    if (file.size > largest) return alert(`“${file.name}”超过5MB，不能上传`)
    if (files.value.length >= most) return alert(`最多上传${most}个附件`)
    files.value.push({ file: withOwnName(file), state: 'waiting' })
  }
  const drop = (one: Attachment) => void files.value.splice(files.value.indexOf(one), 1)
  function remove(one: Attachment) {
    names.delete(one.file.name)
    drop(one)
  }

  async function send(key: Fields) {
    const stop = untilLeft()
    for (const one of files.value.slice()) {
      one.state = 'sending'
      const part = { ...key, file: one.file }
      const reply = await main.change(action, part, { ...uploading, bare, stop })
      if (reply.ok) drop(one)
      if (reply.lost) break
    }
    for (const one of files.value) one.state = 'failed'
  }

  async function upload() {
    if (!files.value.length) return { ok: true }
    if (Object.values(saved.value!).some((value) => !value)) toast('已保存，但服务器没有返回编号，附件无法上传')
    else await send(saved.value!)
    return { ok: !files.value.length }
  }
  const steps = useTwoSteps()

  /** `save` returns its reply with the fields that identify the saved record. True when all is uploaded. */
  async function sendAfter(save: () => Promise<Reply & { key: Fields }>) {
    if (busy) return false
    busy = true
    try {
      const page = currentWindow()
      const attached = files.value.length > 0
      const again = !!saved.value
      const isSaved = await steps.first('', async () => {
        const reply = await save()
        if (reply.ok) saved.value = reply.key
        return reply
      })
      if (!isSaved || !(await steps.second(upload))) return false
      // Whoever left meanwhile was told that they would be missing.
      if (attached && (again || page?.closed)) toast('附件上传成功')
      saved.value = undefined
      return true
    } finally {
      busy = false
    }
  }
  return reactive({ files, stored, saved, pick, remove, sendAfter })
}
export type Attachments = ReturnType<typeof useAttachments>
/** For `mayLose`: what is lost with files that have not been uploaded. */
export const unsentFiles = (...all: Attachments[]) =>
  all.some(({ files }) => files.length > 0) && '附件还没有上传，离开后需要重新选择'
