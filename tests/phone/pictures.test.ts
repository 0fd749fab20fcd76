import { expect, onTestFinished, test, vi } from 'vitest'
import { photoText, readPhoto, storedPhotos, thumbnail } from '@/phone/camera/pictures'
import { photo } from '../camera'

async function size(picture: string) {
  const image = new Image()
  image.src = picture
  await image.decode()
  return [image.naturalWidth, image.naturalHeight]
}

test.each([
  ['a field of 480 px', { width: 480 }, [480, 240]],
  ['a longer side of 100 px', { longest: 100 }, [100, 50]],
  ['a smaller picture, not enlarged', { longest: 720 }, [200, 100]],
  ['recompressed only', { quality: 0.2 }, [200, 100]],
  ['the file as it is', 'original' as const, [200, 100]],
])('a photo is drawn as %s', async (_, shape, expected) => {
  const drawn = await readPhoto(await photo('red', 200, 100), shape)
  expect(await size(drawn.picture)).toEqual(expected)
  expect(drawn.file.name).toBe('red.jpg')
})

test('an original stays the file that the camera made, and any other picture becomes a JPEG', async () => {
  const taken = await photo()
  expect((await readPhoto(taken, 'original')).file).toBe(taken)
  const canvas = new OffscreenCanvas(20, 10)
  canvas.getContext('2d')
  const drawing = new File([await canvas.convertToBlob()], 'scan.png', { type: 'image/png' })
  const { file, picture } = await readPhoto(drawing, 'original')
  expect([file.name, file.type, await size(picture)]).toEqual(['scan.jpg', 'image/jpeg', [20, 10]])
})

test.each([200, 4000])('a photo of %i px taken upright stays upright', async (width) => {
  const drawn = await readPhoto(await photo('red', width, width * 0.75, { turned: true }), { width: 480 })
  expect(await size(drawn.picture)).toEqual([480, 640])
})

test('stored photos come back as they were sent, also behind a closing comma', async () => {
  const photos = await Promise.all(['red', 'blue'].map(async (name) => readPhoto(await photo(name), { width: 480 })))
  const pictures = photos.map((one) => one.picture)
  expect(storedPhotos(photoText(photos))).toEqual(pictures)
  expect(storedPhotos(photoText(photos) + ',')).toEqual(pictures)
  expect(storedPhotos(undefined)).toEqual([])
})

test.for([
  [400, 300],
  [300, 400],
])('a photo of %i × %i bears its stamp', async ([width, height]) => {
  const file = await photo('black', width, height)
  const [plain, stamped] = await Promise.all(
    [undefined, '9时7分3秒'].map((stamp) => readPhoto(file, { width: 480, stamp })),
  )
  expect(stamped!.picture).not.toBe(plain!.picture)
})

test('a stored photo is asked for as a picture: the servers refuse that for an action, whose address could be in its place', async () => {
  const asked = vi.spyOn(window, 'fetch')
  onTestFinished(() => asked.mockRestore())
  await thumbnail('/tqeweb/act', 100, new AbortController().signal)
  expect(asked.mock.lastCall![1]!.mode).toBe('no-cors')
})
