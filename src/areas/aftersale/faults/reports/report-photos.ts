import { computed, reactive, type Ref, ref, watch } from 'vue'
import { usePhotoUpload } from '@/core/attachments'
import { type Fields, made, main } from '@/core/backends'
import type { Photo } from '@/phone/camera/pictures'
import { confirm, toast } from '@/phone/dialogs'
import { unlessThere } from '@/ui/records/record'
import { usePhotos } from '../stored'

/** The stored photos of a report, and the upload of its new ones; `eid` returns its id once it is saved. */
export function useReportPhotos(photos: Ref<Photo[]>, eid: () => string | undefined) {
  const isNew = !eid()
  const list = usePhotos(() => (eid() ? { eid: eid() } : undefined))
  const deleted = ref<string[]>([])
  const stored = computed(() => list.record?.filter(({ fileName }) => !deleted.value.includes(fileName)) ?? [])

  async function discard(at: number) {
    const { pcinfoId: transNo, fileName } = stored.value[at]!
    if (!(await confirm('确认要删除吗~', { title: '删除图片', buttons: ['取消', '确认'] }))) return
    const options = {
      bare: true,
      refusal: () => toast('删除失败~'),
      earlier: unlessThere(list, () => stored.value.some((one) => one.fileName === fileName)),
    }
    if (!(await main.change('app/ExceptionInfo/deleteImg', { transNo, fileName }, options)).ok) return
    deleted.value.push(fileName)
    toast('删除成功~')
  }

  /** Photos whose answer was lost: they have arrived if the report has `total` photos now. */
  let uncertain: { pictures: string[]; total: number } | undefined
  watch(
    stored,
    ({ length }) => {
      if (!uncertain || length < uncertain.total) return
      const { pictures } = uncertain
      uncertain = undefined
      photos.value = photos.value.filter(({ picture }) => !pictures.includes(picture))
    },
    { flush: 'sync' },
  )
  const { saveRecord, upload } = usePhotoUpload(() => photos.value)
  return reactive({
    list,
    stored,
    deleted,
    discard,
    saveRecord,
    async upload(fields: Fields) {
      if (uncertain) await list.reload()
      if (!photos.value.length) return true
      const pictures = photos.value.map(({ picture }) => picture)
      const total = list.known || (isNew && !uncertain) ? stored.value.length + pictures.length : Infinity
      const arrived = await upload('app/ExceptionInfo/doUpload', fields, '上传失败~', async () => {
        uncertain = { pictures, total }
        await list.reload()
        return photos.value.length ? undefined : made
      })
      if (arrived) photos.value = []
      return arrived
    },
  })
}
