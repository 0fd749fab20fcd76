import { onTestFinished, vi } from 'vitest'

/** A photo as cameras make it; a `turned` one is stored sideways, with its rotation in the EXIF data. */
export async function photo(colour = 'red', width = 40, height = 30, { turned = false } = {}) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d')!
  context.fillStyle = colour
  context.fillRect(0, 0, width, height)
  const blob = await new Promise<Blob>((resolve) => canvas.toBlob((made) => resolve(made!), 'image/jpeg'))
  const bytes = new Uint8Array(await blob.arrayBuffer())
  const tiff = [0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, 6, 0, 0, 0, 0, 0, 0]
  const exif = [0xff, 0xe1, 0, 8 + tiff.length, 0x45, 0x78, 0x69, 0x66, 0, 0, ...tiff]
  const parts = turned ? [bytes.slice(0, 2), new Uint8Array(exif), bytes.slice(2)] : [bytes]
  return new File(parts, `${colour}.jpg`, { type: 'image/jpeg' })
}

/** A QR code as a canvas. */
export async function drawCode(text: string) {
  const { renderSVG } = await import('uqr')
  const code = new Image(400, 400)
  code.src = `data:image/svg+xml,${encodeURIComponent(renderSVG(text, { border: 4 }))}`
  await code.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: 400, height: 400 })
  canvas.getContext('2d')!.drawImage(code, 0, 0, 400, 400)
  return canvas
}
/** Makes the camera show this code until the test ends. */
export async function holdCode(text: string) {
  const code = await drawCode(text)
  const camera = vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockImplementation(async () => {
    const canvas = Object.assign(document.createElement('canvas'), { width: code.width, height: code.height })
    canvas.getContext('2d')!.drawImage(code, 0, 0)
    return canvas.captureStream(10)
  })
  onTestFinished(() => camera.mockRestore())
}
