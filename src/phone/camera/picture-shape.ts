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

/** No phone draws more than this. */
const largest = 4096

/** Width and height of a picture that is drawn in this shape. */
export function sizeOf(picture: { width: number; height: number }, { width, longest = largest }: Shape) {
  const scale = width ? width / picture.width : Math.min(1, longest / Math.max(picture.width, picture.height))
  return [picture.width, picture.height].map((side) => Math.max(1, Math.round(side * scale))) as [number, number]
}
