import { pickPhotos, takePhoto } from '@/phone/camera/pickers'
import { actionSheet, toast } from '@/phone/dialogs'
import { type Photo, readPhoto, type Shape } from '@/phone/camera/pictures'
import { startWaiting } from '@/phone/waiting'

export interface PhotoOptions {
  /** So many photos in all. */
  most?: number
  /** The camera is refused from so many photos on, where that is sooner. */
  mostByCamera?: number
  /** What is sent: 480 px wide unless the page's server wants it otherwise. A function is asked for every photo. */
  shape?: Shape | 'original' | (() => Shape)
  /** Heading of the choice between camera and gallery. */
  heading?: string
  /** The choices as the page words them; "拍照" is the camera. A single one without a heading opens at once. */
  sources?: string[]
}

let asking = false

/** Lets the user take or pick photos, beside the `shown` ones; answers when they are ready to be shown and sent. */
export async function askForPhotos(
  { most = 1, mostByCamera, shape = { width: 480 }, heading = '', sources = ['拍照', '从相册选择'] }: PhotoOptions = {},
  shown = 0,
): Promise<Photo[]> {
  if (asking) return []
  asking = true
  const ask = sources.length === 1 && !heading ? Promise.resolve(0) : actionSheet(sources, { title: heading })
  const chosen = await ask.finally(() => (asking = false))
  if (chosen < 0) return []
  const camera = sources[chosen] === '拍照'
  if (camera && mostByCamera) most = mostByCamera
  const room = most - shown
  const full = () => toast(`最多上传${most}张照片`)
  if (room < 1) {
    full()
    return []
  }
  const files = camera ? await takePhoto() : await pickPhotos(room > 1)
  if (files.length > room) full()
  // The page is covered meanwhile: no form leaves without a photo that is still being read.
  const wait = startWaiting('正在处理照片')
  const photos: Photo[] = []
  for (const file of files.slice(0, room)) {
    try {
      photos.push(await readPhoto(file, typeof shape === 'function' ? shape() : shape))
    } catch {
      toast('照片无法读取，请重新选择')
    }
  }
  wait.end()
  return photos
}
