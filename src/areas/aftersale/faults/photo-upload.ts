import type { Ref } from 'vue'
import { uploadPhotos } from '@/core/attachments'
import { type Fields, made } from '@/core/backends'
import type { Photo } from '@/phone/camera/pictures'
import { readPhotos } from './stored'

/**
 * Uploads a page's new photos to the report whose number is `eid`. If the answer is lost, the report's stored photos tell
 * whether they have arrived: then they are not sent again.
 */
export function usePhotoUpload(photos: Ref<Photo[]>) {
  const arrived = new Set<Photo>()
  const left = () => photos.value.filter((photo) => !arrived.has(photo))
  /** The photos that were sent last, and how many the report has once they have arrived. */
  let sent: Photo[] = []
  let total = NaN
  async function countStored(transNo: string) {
    const { ok, beans = [] } = await readPhotos({ transNo })
    if (ok && beans.length >= total) for (const photo of sent) arrived.add(photo)
    return ok ? beans.length : NaN
  }

  return async (fields: Fields & { eid: string }, refused: string) => {
    if (photos.value.length) {
      const before = await countStored(fields.eid)
      sent = left()
      total = before + sent.length
      if (!sent.length) return true
    }
    return uploadPhotos(left(), 'app/ExceptionInfo/doUpload', fields, refused, async () => {
      await countStored(fields.eid)
      return left().length ? undefined : made
    })
  }
}
