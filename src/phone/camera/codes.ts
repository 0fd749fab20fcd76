import { BarcodeDetector, prepareZXingModule, purgeZXingModule } from 'barcode-detector/ponyfill'
import wasm from 'zxing-wasm/reader/zxing_reader.wasm?url'

// Served with the app and never fetched from elsewhere. A detector loads it at once, so this has to come first.
const overrides = { locateFile: () => wasm }
prepareZXingModule({ overrides })
const detector = new BarcodeDetector({ formats: ['qr_code', 'ean_13', 'ean_8'] })

/** Resolves when codes can be read; a load that failed is tried anew the next time. */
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
