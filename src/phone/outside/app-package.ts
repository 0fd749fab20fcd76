// For updates of the Android package (APK) of the app. The web app is updated by `update.ts`.

/** Opens an app's page in an app market; false if that market is not installed. */
export async function openMarket(market: string, packageId: string) {
  const address = `intent://details?id=${encodeURIComponent(packageId)}#Intent;scheme=market;package=${market};end`
  let left = document.hidden
  const leave = () => (left = true)
  document.addEventListener('visibilitychange', leave)
  addEventListener('blur', leave)
  location.assign(address)
  // Browsers do not tell whether another app has opened; if so, this page loses the focus.
  for (let waited = 0; !left && waited < 2000; waited += 100) await new Promise((next) => setTimeout(next, 100))
  document.removeEventListener('visibilitychange', leave)
  removeEventListener('blur', leave)
  return left
}

/** Splits a block into its parts, at most `most` of them; each has its length in the four bytes before it. */
function parts(block: DataView, most = Infinity) {
  const found: DataView[] = []
  for (let at = 0; at < block.byteLength && found.length < most;) {
    const length = block.getUint32(at, true)
    at += 4
    if (at + length > block.byteLength) throw new RangeError('a part is longer than its block')
    found.push(new DataView(block.buffer, block.byteOffset + at, length))
    at += length
  }
  return found
}

const read = async (data: Blob, from: number, to = data.size) =>
  new DataView(await data.slice(Math.max(0, from), to).arrayBuffer())

/** Offset of the ZIP directory. The last record of the file contains it, and may end with a comment. */
async function findDirectory(data: Blob) {
  const end = await read(data, data.size - 22 - 0xffff)
  for (let at = end.byteLength - 22; at >= 0; at--)
    if (end.getUint32(at, true) === 0x06054b50 && end.getUint16(at + 20, true) === end.byteLength - at - 22)
      return end.getUint32(at + 16, true)
  throw new Error('not a package')
}

/** The signatures of the APK signature schemes 2, 3 and 3.1, which stand before the ZIP directory. */
async function findSignatures(data: Blob) {
  const directory = await findDirectory(data)
  const foot = await read(data, directory - 24, directory)
  if (new TextDecoder().decode(new Uint8Array(foot.buffer, 8)) !== 'APK Sig Block 42') throw new Error('not signed')
  const block = await read(data, directory - Number(foot.getBigUint64(0, true)), directory - 24)
  const found: DataView[] = []
  for (let at = 0; at < block.byteLength;) {
    const length = Number(block.getBigUint64(at, true))
    if (length < 4 || at + 8 + length > block.byteLength) throw new RangeError('an entry is longer than its block')
    if ([0x7109871a, 0xf05368c0, 0x1b93ad61].includes(block.getUint32(at + 8, true)))
      found.push(new DataView(block.buffer, block.byteOffset + at + 12, length - 4))
    at += 8 + length
  }
  return found
}

async function fingerprint(certificate: DataView) {
  const bytes = new Uint8Array(certificate.buffer, certificate.byteOffset, certificate.byteLength) as BufferSource
  return [...new Uint8Array(await crypto.subtle.digest('SHA-256', bytes))]
    .map((byte) => byte.toString(16).padStart(2, '0'))
    .join('')
}

/**
 * Whether an Android package names only these signers, given by the SHA-256 of their certificates in hex. The signature
 * itself is verified by the phone's installer.
 */
export async function isSignedBy(data: Blob, certificates: string[]) {
  const signers = (await findSignatures(data)).flatMap((scheme) => parts(scheme, 1)).flatMap((all) => parts(all))
  const named = signers.map((signer) => parts(parts(parts(signer, 1)[0]!, 2)[1]!))
  const found = await Promise.all(named.flat().map(fingerprint))
  return named.length > 0 && named.every(({ length }) => length) && found.every((one) => certificates.includes(one))
}
