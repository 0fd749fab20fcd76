import { withRenewal } from '../renewal'
import { type Shape, sizeOf } from './picture-shape'

export type { Shape }

export interface Photo {
  /** Data URL, for showing it and for `photoText`; of an 'original' a blob URL (see `readPhoto`). */
  picture: string
  /** For an upload as multipart. */
  file: File
}

async function load(file: Blob) {
  const image = new Image()
  image.src = URL.createObjectURL(file)
  try {
    // Every browser turns an image element upright, but not every one a bitmap.
    await image.decode()
    return image
  } finally {
    URL.revokeObjectURL(image.src)
  }
}

/** Scales the photo in a worker; undefined if the browser cannot do that, or takes too long. */
function scaleApart(file: Blob, { width, longest }: Shape) {
  // A small picture is scaled faster than a worker starts.
  if (file.size < 50_000 || !('OffscreenCanvas' in window)) return
  return new Promise<ImageBitmap | undefined>((resolve) => {
    const worker = new Worker(new URL('./picture-worker.ts', import.meta.url), { type: 'module' })
    const timeout = setTimeout(end, 5000)
    function end(scaled?: ImageBitmap) {
      clearTimeout(timeout)
      worker.terminate()
      resolve(scaled)
    }
    worker.onmessage = ({ data }) => end(data)
    worker.onerror = () => end()
    worker.postMessage({ file, shape: { width, longest } })
  }).catch(() => undefined)
}

async function draw(file: Blob, shape: Shape) {
  const { quality = 1, stamp, type = 'image/jpeg' } = shape
  const image = (await scaleApart(file, shape)) ?? (await load(file))
  const [width, height] = sizeOf(image, shape)
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d')!
  // JPEG has no transparency: transparent parts would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  if (stamp) {
    context.font = '27px 微软雅黑, sans-serif'
    context.fillStyle = 'rgba(252,255,255,0.8)'
    // A low picture has it at the lower edge.
    context.fillText(stamp, 50, canvas.height < 600 ? canvas.height - 16 : 600)
  }
  const drawn = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, quality))
  // Frees the memory at once, which browsers would do only much later.
  if (image instanceof ImageBitmap) image.close()
  canvas.width = canvas.height = 0
  if (!drawn) throw new Error('the picture is too large')
  return drawn
}

/** Thumbnails are drawn one after the other, since each photo takes 50 MB meanwhile. */
let drawing: Promise<unknown> = Promise.resolve()
/** The address of a small copy of a stored photo; the photo's own if that cannot be drawn. */
export async function thumbnail(address: string, longest: number, signal: AbortSignal) {
  try {
    const read = async () => (await withRenewal(address, () => fetch(address, { signal, mode: 'no-cors' }))).blob()
    // Picked photos are read one by one, too: all at once, they would freeze the screen.
    const stored = address.startsWith('blob:') ? undefined : await read()
    const drawn = drawing.then(async () => {
      signal.throwIfAborted()
      return draw(stored ?? (await read()), { longest, quality: 0.85 })
    })
    drawing = drawn.catch(() => {})
    return URL.createObjectURL(await drawn)
  } catch {
    return address
  }
}

const dataAddress = (blob: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(blob)
  })

/**
 * Reads a photo, turns it upright and resizes it. With 'original' it stays as the camera made it, which saves seconds;
 * other formats are still converted to JPEG.
 */
export async function readPhoto(file: File, shape: Shape | 'original'): Promise<Photo> {
  if (shape === 'original') {
    const kept = file.type === 'image/jpeg' ? file : (await readPhoto(file, {})).file
    return { picture: URL.createObjectURL(kept), file: kept }
  }
  const drawn = await draw(file, shape)
  const name = file.name.replace(/\.\w+$/, '') + (drawn.type === 'image/png' ? '.png' : '.jpg')
  return { picture: await dataAddress(drawn), file: new File([drawn], name, { type: drawn.type }) }
}

/** The photos as a form field: base64 texts joined by ",". With `closed`, several photos end with a comma, too. */
export const photoText = (photos: Photo[], { closed = false } = {}) =>
  photos.map(({ picture }) => picture.split(',')[1]).join(',') + (closed && photos.length > 1 ? ',' : '')

/** The photos of such a field as data URLs. A list of addresses is returned unchanged. */
export const storedPhotos = (stored: unknown): string[] =>
  Array.isArray(stored)
    ? stored
    : String(stored ?? '')
        .split(',')
        .filter((part) => part.trim())
        .map((part) => `data:image/jpeg;base64,${part.trim()}`)
