const keys = new WeakMap<object, symbol>()

/** Drawn by its place, a block would hand its 删除 to the next one, and a double tap would remove both. */
export function keyOf(block: object) {
  if (!keys.has(block)) keys.set(block, Symbol())
  return keys.get(block)!
}
