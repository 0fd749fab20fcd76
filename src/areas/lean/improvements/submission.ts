import { reactive, watch } from 'vue'
import { main, type Row } from '@/core/backends'
import { session } from '@/core/session'
import { sameText } from '@/core/values'
import { alert, confirm, toast } from '@/phone/dialogs'
import type { Photo } from '@/phone/camera/pictures'
import { useWindow } from '@/phone/windows'
import type { Form } from '@/ui/fields/form'
import { useRecord } from '@/ui/records/record'
import { pictureOf, slow } from '../lookups'
import type { Members } from '../members'
import { photosNotStored, upload } from '../upload'

// For the forms of reports and proposals: both have photos before and after the improvement, and are submitted at once
// or kept as a draft.

/** The stored draft. A new record has only its number; `flow` is 0 if there is nobody to approve it. */
export const useDraft = <T extends object>(actions: { draw: string; read: string }, draftId?: string) =>
  useRecord<T, Partial<T> & { id: string; flow?: number }>(
    () =>
      draftId
        ? main.read(actions.read, { id: draftId }, slow)
        : main.read(actions.draw, { empNo: session.username }, slow),
    ({ object, bean }) => object && { ...object, flow: (bean as { flow?: number } | undefined)?.flow },
  )

export const photoNames = ['beforeImprove', 'afterImprove'] as const
type PhotoName = (typeof photoNames)[number]

/** The two photos of a form. Its fields contain the file name of a new photo, or the address of the stored one. */
export function usePhotos(form: Form) {
  const taken = reactive<Record<PhotoName, Photo[]>>({ beforeImprove: [], afterImprove: [] })
  const stored = reactive<Record<PhotoName, string[]>>({ beforeImprove: [], afterImprove: [] })
  watch([taken, stored], () => {
    for (const name of photoNames) form.values[name] = taken[name][0]?.file.name ?? stored[name][0] ?? ''
  })
  return {
    taken,
    stored,
    fill(paths: Partial<Record<PhotoName, string>>) {
      for (const name of photoNames) stored[name] = pictureOf(paths[name])
    },
    files: () => photoNames.map((name) => taken[name][0]?.file),
  }
}
export type Photos = ReturnType<typeof usePhotos>

const submitted = 0
const kept = 2

/**
 * Uploads a report or proposal with its photos. `read` is the action that returns the stored record: after a lost answer
 * it shows whether a new one has arrived.
 */
export function useUpload(read: string, draftId?: string) {
  /** The versions of the record that were sent: of several, the server may have any. */
  const sent = new Set<string>()
  return (action: string, name: string, fields: Row, photos: (File | undefined)[], waiting?: string) => {
    const { id, auditId } = fields
    sent.add(JSON.stringify(fields))
    async function earlier() {
      const found = await main.read(read, { id }, { ...slow, refusal: false })
      return found.lost || (found.object && sent.size === 1) ? found : 'unclear'
    }
    const about = `${action} ${auditId} `
    const options = draftId
      ? { about: about + id, idempotent: auditId === kept }
      : // By its name, since a new page has another number for the same record.
        { about: about + name, single: true, earlier }
    return upload(action, photos, fields, { 0: photosNotStored }, { ...options, ...(waiting && { waiting }) })
  }
}

interface Submission {
  draftId?: string
  draft: { record?: { flow?: number } }
  form: Form
  /** The order in which the fields are checked, if it differs from that on the page. */
  checks?: string[]
  members: Members
  /** Sends the record; true if all requests were successful. */
  send: (auditId: number) => Promise<boolean>
}
/** The two buttons of the page. */
export function useSubmission({ draftId, draft, form, checks, members, send }: Submission) {
  const { finish } = useWindow()
  async function save(auditId: number) {
    if (!form.check(alert, checks)) return
    const fault = members.fault()
    if (fault) return alert(fault)
    if (!draftId) {
      if (auditId === submitted && sameText(draft.record?.flow, 0))
        return alert('该工区没有定义扩展审批\n不能生成审批流程请联系系统管理员或闵禾!')
      const question = '确定要保存为草稿吗，确认？'
      if (auditId === kept && !(await confirm(question, { title: '警告', buttons: ['否', '是'] })))
        return toast('用户取消操作')
    }
    if (!(await send(auditId))) return
    if (draftId) await finish('添加成功', 'addtaryreturn')
    else await finish(auditId === kept ? '保存成功,可在我的草稿中查看' : '提交成功', 'refresh')
  }
  return { submit: () => save(submitted), keep: () => save(kept) }
}
