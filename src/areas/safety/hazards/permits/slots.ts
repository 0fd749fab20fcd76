import { reactive } from 'vue'
import { safety } from '@/core/backends'
import { type Photo, photoText } from '@/phone/camera/pictures'
import { permits } from '../../actions'

/**
 * The photos of an application, one for each key. Each is uploaded as soon as it is taken, and the application contains
 * its address; with `inline` it contains the photos themselves.
 */
export function useSlots(inline: boolean) {
  const photos = reactive<Record<string, Photo[]>>({})
  // Keyed by picture, not by slot: the upload of a photo that was replaced meanwhile is ignored.
  const uploads = new Map<string, Promise<string | undefined>>()
  const underWay = new Set<AbortController>()

  async function addhighRiskImg(photo: Photo): Promise<string | undefined> {
    const stop = new AbortController()
    underWay.add(stop)
    const reply = await safety.change<never, { imgUrl?: string }>(
      `${permits}/addhighRiskImg`,
      { img: photoText([photo]) },
      { waiting: false, stop, success: ({ object }) => !!object?.imgUrl, background: true },
    )
    underWay.delete(stop)
    if (reply.ok) return reply.object!.imgUrl
    uploads.delete(photo.picture)
  }
  async function upload(photo: Photo) {
    if (!uploads.has(photo.picture)) uploads.set(photo.picture, addhighRiskImg(photo))
    return !!(await uploads.get(photo.picture))
  }

  return {
    photos,
    upload: inline ? undefined : upload,
    /** Aborts the uploads that are under way. */
    stop: (reason: unknown) => underWay.forEach((upload) => upload.abort(reason)),
    taken: (key: string) => !!photos[key]?.length,
    /** Waits for the upload of a slot, and returns what to send; undefined if the upload has failed. */
    async toSend(key: string) {
      const [photo] = photos[key] ?? []
      if (!photo) return ''
      return inline ? photoText([photo]) : uploads.get(photo.picture)
    },
  }
}
export type Slots = ReturnType<typeof useSlots>
