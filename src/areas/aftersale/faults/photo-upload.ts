import type { Ref } from 'vue'
import { uploadPhotos } from '@/core/attachments'
import { type Fields, made } from '@/core/backends'
import type { Photo } from '@/phone/camera/pictures'
import { toast } from '@/phone/dialogs'
import { readPhotos } from './stored'

/**
 * Uploads a page's new photos to the report whose number is `eid`. After a lost answer the stored photos tell whether they
 * have arrived, so nothing is sent before these could be read. A report that `isNew` has none yet.
 */
export function usePhotoUpload(photos: Ref<Photo[]>, isNew = false) {
  const arrived = new Set<Photo>()
  const left = () => photos.value.filter((photo) => !arrived.has(photo))
  /** Photos that were sent and not answered, until the stored ones have been read again. */
  let unclear: Photo[] = []
  /** The names of the stored photos, as they were last read. */
  let stored: string[] = []
  async function look(transNo: string) {
    const { ok, beans = [] } = await readPhotos({ transNo })
    if (!ok) return false
    const added = beans.filter(({ fileName }) => !stored.includes(fileName))
    if (added.length >= unclear.length) for (const photo of unclear) arrived.add(photo)
    // If any are added later, somebody else may have sent them.
    unclear = []
    stored = beans.map(({ fileName }) => fileName)
    return true
  }

  return async (fields: Fields & { eid: string }, refused: string) => {
    if (photos.value.length) {
      if (!isNew && !(await look(fields.eid))) return void toast('照片可能没有上传，请重新尝试一下')
      if (!left().length) return true
      isNew = false
    }
    return uploadPhotos(left(), 'app/ExceptionInfo/doUpload', fields, refused, async () => {
      unclear = left()
      await look(fields.eid)
      return left().length ? undefined : made
    })
  }
}
