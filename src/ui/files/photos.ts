import { pickPhotos, takePhoto } from '@/phone/camera/pickers'
import { actionSheet, toast } from '@/phone/dialogs'
import { type Photo, readPhoto, type Shape } from '@/phone/camera/pictures'
import { startWaiting } from '@/phone/waiting'

export interface PhotoOptions {
  /** Maximum number of photos. */
  most?: number
  /** A lower maximum for photos from the camera. */
  mostByCamera?: number
  /** Size and format, by default 480 px wide. A function is called for every photo. */
  shape?: Shape | 'original' | (() => Shape)
  /** Title of the menu for camera and gallery. */
  heading?: string
  /** The texts of that menu; "拍照" is the camera. With a single text and no `heading`, there is no menu. */
  sources?: string[]
}

let asking = false

/** Lets the user take or pick photos; `shown` is how many the form has already. */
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
  // The waiting dialog keeps the user from submitting the form before the photos are read.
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
