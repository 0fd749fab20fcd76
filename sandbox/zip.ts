const table = Array.from({ length: 256 }, (_, n) => {
  for (let bit = 0; bit < 8; bit++) n = n & 1 ? 0xedb88320 ^ (n >>> 1) : n >>> 1
  return n >>> 0
})
const crc32 = (bytes: Uint8Array) =>
  ~bytes.reduce((crc, byte) => table[(crc ^ byte) & 255]! ^ (crc >>> 8), 0xffffffff) >>> 0

/** Little-endian numbers: [value, number of bytes]. */
export function numbers(...fields: [value: number, bytes: number][]) {
  const bytes = fields.flatMap(([value, count]) =>
    Array.from({ length: count }, (_, at) => Math.floor(value / 256 ** at) % 256),
  )
  return new Uint8Array(bytes)
}
export function joined(...parts: Uint8Array[]) {
  const all = new Uint8Array(parts.reduce((sum, { length }) => sum + length, 0))
  let at = 0
  for (const part of parts) {
    all.set(part, at)
    at += part.length
  }
  return all
}
export const bytesOf = (text: string) => new TextEncoder().encode(text)

/** An uncompressed ZIP archive; Android packages have their `signature` before its directory. */
export function zip(files: Record<string, Uint8Array>, signature = new Uint8Array()) {
  const entries: Uint8Array[] = []
  const directory: Uint8Array[] = []
  let at = 0
  for (const [name, content] of Object.entries(files)) {
    const path = bytesOf(name)
    // Needed version, flags (names in UTF-8), stored, 1 January 1980.
    const facts: [number, number][] = [
      [10, 2],
      [0x800, 2],
      [0, 4],
      [33, 2],
      [crc32(content), 4],
      [content.length, 4],
      [content.length, 4],
      [path.length, 2],
      [0, 2],
    ]
    const entry = joined(numbers([0x04034b50, 4], ...facts), path, content)
    directory.push(numbers([0x02014b50, 4], [10, 2], ...facts, [0, 2], [0, 2], [0, 2], [0, 4], [at, 4]), path)
    entries.push(entry)
    at += entry.length
  }
  const index = joined(...directory)
  const count = entries.length
  const end = numbers(
    [0x06054b50, 4],
    [0, 4],
    [count, 2],
    [count, 2],
    [index.length, 4],
    [at + signature.length, 4],
    [0, 2],
  )
  return joined(...entries, signature, index, end)
}
