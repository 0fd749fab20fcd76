import { BarcodeDetector, prepareZXingModule, purgeZXingModule } from 'barcode-detector/ponyfill'
import wasm from 'zxing-wasm/reader/zxing_reader.wasm?url'

// Loads the decoder from the app's own server instead of a CDN. Has to come before the detector, which loads it at once.
const overrides = { locateFile: () => wasm }
prepareZXingModule({ overrides })
const detector = new BarcodeDetector({ formats: ['qr_code', 'ean_13', 'ean_8'] })

/** Resolves when the decoder is loaded; after a failure the next call tries again. */
export async function loadReader() {
  try {
    await prepareZXingModule({ overrides, fireImmediately: true })
  } catch (error) {
    purgeZXingModule()
    throw error
  }
}

/** The text of a code in the picture, if there is one. */
export async function readCode(picture: HTMLVideoElement | Blob) {
  await loadReader()
  return (await detector.detect(picture)).find((code) => code.rawValue)?.rawValue
}
