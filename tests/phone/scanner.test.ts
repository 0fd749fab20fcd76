import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { purgeZXingModule } from 'barcode-detector/ponyfill'
import { prepareZXingModule, writeBarcode, type WriteInputBarcodeFormat } from 'zxing-wasm/writer'
import wasm from 'zxing-wasm/writer/zxing_writer.wasm?url'
import { readPicture, scan } from '@/phone/camera/scanner'
import { findWindow, goBack } from '@/phone/windows'
import { startApp } from '../app'
import { toasted } from '../hands'

prepareZXingModule({ overrides: { locateFile: () => wasm } })

async function picture(text: string, format: WriteInputBarcodeFormat = 'QRCode') {
  const { image } = await writeBarcode(text, { format, scale: 5, addQuietZones: true })
  return image!
}

/** Makes the camera show this picture, or else plain white. */
async function camera(shown?: Blob) {
  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 480 })
  const context = canvas.getContext('2d')!
  context.fillStyle = '#fff'
  context.fillRect(0, 0, 640, 480)
  if (shown) context.drawImage(await createImageBitmap(shown), 60, 40)
  const stream = canvas.captureStream(10)
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockImplementation(async () => stream)
  return { released: () => stream.getTracks().every((track) => track.readyState === 'ended') }
}
/** Waits until the scanner shows the camera's picture. */
const showing = () => expect.poll(() => document.querySelector('video')?.className).toContain('showing')

test.for<[WriteInputBarcodeFormat, string]>([
  ['QRCode', '设备 JX-1040-07'],
  ['EAN13', '6901234567892'],
  ['EAN8', '96385074'],
])('%s is read from the camera', async ([format, text]) => {
  await startApp({ page: 'count/zcmx' })
  const eye = await camera(await picture(text, format))
  expect(await scan()).toBe(text)
  expect(eye.released()).toBe(true)
  expect(findWindow('scanner')).toBeUndefined()
})

test('取消 and the back key answer nothing and let the camera go', async () => {
  await startApp({ page: 'count/zcmx' })
  for (const leave of [() => page.getByText('取消').click(), () => goBack()]) {
    const eye = await camera()
    const answer = scan()
    await expect.element(page.getByText('取消')).toBeVisible()
    await showing()
    await leave()
    expect(await answer).toBeUndefined()
    expect(eye.released()).toBe(true)
  }
})

test('a camera that answers after 取消 is let go all the same', async () => {
  await startApp({ page: 'count/zcmx' })
  const eye = await camera()
  const stream = await navigator.mediaDevices.getUserMedia()
  let permit!: (stream: MediaStream) => void
  const permission = new Promise<MediaStream>((resolve) => (permit = resolve))
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockReturnValue(permission)
  const answer = scan()
  await expect.element(page.getByText('...载入中...')).toBeVisible()
  await page.getByText('取消').click()
  expect(await answer).toBeUndefined()
  permit(stream)
  await expect.poll(eye.released).toBe(true)
})

test('a phone that gives no camera says why, and can try again', async () => {
  await startApp({ page: 'count/zcmx' })
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockRejectedValue(new DOMException('', 'NotAllowedError'))
  const answer = scan()
  await expect.element(page.getByText(/没有使用摄像头的权限/)).toBeVisible()
  await camera(await picture('A-1'))
  await page.getByRole('button', { name: '重试' }).click()
  expect(await answer).toBe('A-1')
})

test('a reader that did not load is loaded by 重试', async () => {
  await startApp({ page: 'count/zcmx' })
  purgeZXingModule()
  const told = vi.spyOn(console, 'error').mockReturnValue()
  const network = window.fetch
  window.fetch = async () => Promise.reject(new TypeError('no network'))
  await camera(await picture('A-2'))
  const answer = scan()
  await expect.element(page.getByText(/请检查网络/)).toBeVisible()
  window.fetch = network
  await camera(await picture('A-2'))
  await page.getByRole('button', { name: '重试' }).click()
  expect(await answer).toBe('A-2')
  told.mockRestore()
})

test('a picture from the gallery is read too', async () => {
  await startApp({ page: 'count/zcmx' })
  expect(await readPicture(await picture('JX-7'))).toBe('JX-7')
  expect(await readPicture(new Blob(['no picture']))).toBeUndefined()
  await toasted('没有识别到二维码或条码')
})

test('the lamp of the scanner page goes on and off, or says that it cannot', async () => {
  await camera()
  await startApp({ page: 'service/equipment/erweima' })
  await showing()
  const lamp = page.getByRole('button', { name: '手电筒' })
  await lamp.click()
  await toasted('无法打开手电筒')

  const [track] = (await navigator.mediaDevices.getUserMedia()).getVideoTracks()
  vi.spyOn(track!, 'getCapabilities').mockReturnValue({ torch: true } as MediaTrackCapabilities)
  const asked = vi.spyOn(track!, 'applyConstraints').mockResolvedValue()
  for (const torch of [true, false]) {
    await lamp.click()
    await expect.element(lamp).toHaveAttribute('aria-pressed', String(torch))
    expect(asked).toHaveBeenLastCalledWith({ advanced: [{ torch }] })
  }
})
