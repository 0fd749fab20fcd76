// Scales photos in a worker: on the main thread, 12 megapixels would freeze the page.
import { type Shape, sizeOf } from './picture-shape'

addEventListener('message', async ({ data: { file, shape } }: MessageEvent<{ file: Blob; shape: Shape }>) => {
  try {
    const whole = await createImageBitmap(file, { imageOrientation: 'from-image' })
    const canvas = new OffscreenCanvas(...sizeOf(whole, shape))
    const context = canvas.getContext('2d')!
    context.imageSmoothingQuality = 'high'
    context.drawImage(whole, 0, 0, canvas.width, canvas.height)
    whole.close()
    const scaled = canvas.transferToImageBitmap()
    postMessage(scaled, { transfer: [scaled] })
  } catch {
    postMessage(undefined)
  }
})
