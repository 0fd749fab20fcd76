/** How a photo is resized and encoded before it is sent. */
export interface Shape {
  /** Resized to this width, also if it is smaller. */
  width?: number
  /** Longest side at most; a smaller picture keeps its size. */
  longest?: number
  /** 0 to 1. */
  quality?: number
  /** A text in the picture, such as the time of the photo. */
  stamp?: string
  type?: 'image/jpeg' | 'image/png'
}

/** Phones cannot draw larger canvases. */
const largest = 4096

/** Width and height of the resized picture. */
export function sizeOf(picture: { width: number; height: number }, { width, longest = largest }: Shape) {
  const scale = width ? width / picture.width : Math.min(1, longest / Math.max(picture.width, picture.height))
  return [picture.width, picture.height].map((side) => Math.max(1, Math.round(side * scale))) as [number, number]
}
