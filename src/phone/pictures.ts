/** How a photo is drawn before it is sent. */
export interface Shape {
  /** To this width; a smaller picture is enlarged. */
  width?: number
  /** So that the longer side fits; a smaller picture stays. */
  longest?: number
  /** 0 to 1. */
  quality?: number
  /** A text in the picture, such as the time of the photo. */
  stamp?: string
  type?: 'image/jpeg' | 'image/png'
}

export interface Photo {
  /** The picture as a data address: what a page shows, and what `photoText` sends. */
  picture: string
  /** The photo for the part of an upload. */
  file: File
}

async function load(file: Blob) {
  const image = new Image()
  image.src = URL.createObjectURL(file)
  try {
    // An image element, unlike a bitmap, turns the picture upright in every browser.
    await image.decode()
    return image
  } finally {
    URL.revokeObjectURL(image.src)
  }
}

/** No phone draws more than this. */
const largest = 4096

function draw(image: HTMLImageElement, { width, longest = largest, quality = 1, stamp, type = 'image/jpeg' }: Shape) {
  const { naturalWidth, naturalHeight } = image
  const scale = width ? width / naturalWidth : Math.min(1, longest / Math.max(naturalWidth, naturalHeight))
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(naturalWidth * scale))
  canvas.height = Math.max(1, Math.round(naturalHeight * scale))
  const pen = canvas.getContext('2d')!
  // JPEG knows no transparency: it would turn black.
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(image, 0, 0, canvas.width, canvas.height)
  if (stamp) {
    pen.font = '27px 微软雅黑, sans-serif'
    pen.fillStyle = 'rgba(252,255,255,0.8)'
    // A lower picture bears it at its lower edge.
    pen.fillText(stamp, 50, canvas.height < 600 ? canvas.height - 16 : 600)
  }
  return new Promise<Blob>((resolve, reject) =>
    canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('the picture is too large'))), type, quality),
  )
}

const dataAddress = (blob: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(blob)
  })

/** Reads a photo upright and draws it as `shape` says; 'original' keeps the file as the camera made it. */
export async function readPhoto(file: File, shape: Shape | 'original'): Promise<Photo> {
  const image = await load(file)
  if (shape === 'original') return { picture: await dataAddress(await draw(image, { width: 480 })), file }
  const drawn = await draw(image, shape)
  const name = file.name.replace(/\.\w+$/, '') + (drawn.type === 'image/png' ? '.png' : '.jpg')
  return { picture: await dataAddress(drawn), file: new File([drawn], name, { type: drawn.type }) }
}

/** The photos as a form field carries them: bare texts joined by ","; with `closed` the last of several has one too. */
export const photoText = (photos: Photo[], { closed = false } = {}) =>
  photos.map(({ picture }) => picture.split(',')[1]).join(',') + (closed && photos.length > 1 ? ',' : '')

/** The pictures of a stored photo field, in its order; a list of addresses is one already. */
export const storedPhotos = (stored: unknown): string[] =>
  Array.isArray(stored)
    ? stored
    : String(stored ?? '')
        .split(',')
        .filter((part) => part.trim())
        .map((part) => `data:image/jpeg;base64,${part.trim()}`)
