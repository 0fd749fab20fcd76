import type { Ref } from 'vue'
import { uploadPhotos } from '@/core/attachments'
import { type Fields, made } from '@/core/backends'
import type { Photo } from '@/phone/camera/pictures'
import { actionSheet } from '@/phone/dialogs'
import { readPhotos } from './stored'

/**
 * Uploads a page's new photos to the report whose number is `eid`. If the answer is lost, the stored photos tell whether
 * they have arrived. They may also arrive later, or somebody else's may: then the user decides whether to send them again.
 * `namesOnShow` returns the names of the stored photos, if the page knows them.
 */
export function usePhotoUpload(photos: Ref<Photo[]>, namesOnShow?: () => string[] | undefined) {
  const arrived = new Set<Photo>()
  const left = () => photos.value.filter((photo) => !arrived.has(photo))
  /** The photos whose upload was not answered. */
  let unclear: Photo[] = []
  /** The stored photos before the last upload, and now; undefined if they could not be read. */
  let before: string[] | undefined
  let names: string[] | undefined
  async function read(transNo: string) {
    const { ok, beans = [] } = await readPhotos({ transNo })
    names = ok ? beans.map(({ fileName }) => fileName) : undefined
  }
  const added = () => before && names?.filter((name) => !before!.includes(name)).length
  function settle() {
    for (const photo of unclear) arrived.add(photo)
    unclear = []
  }

  return async (fields: Fields & { eid: string }, refused: string) => {
    if (unclear.length) {
      await read(fields.eid)
      const title = '刚才的照片可能已经上传'
      // Nobody else adds photos while somebody edits the report itself.
      const allThere = namesOnShow && added() === unclear.length
      const choice = added() === 0 ? 1 : allThere ? 0 : await actionSheet(['不再上传', '再次上传'], { title })
      if (choice < 0) return false
      if (!choice) settle()
    } else if (photos.value.length) {
      names = namesOnShow?.()
      if (!names) await read(fields.eid)
    }
    if (photos.value.length && !left().length) return true
    before = names
    return uploadPhotos(left(), 'app/ExceptionInfo/doUpload', fields, refused, async (stopped) => {
      unclear = left()
      if (stopped) return
      await read(fields.eid)
      if ((added() ?? 0) < unclear.length) return
      settle()
      return made
    })
  }
}
