/**
 * What `JSON.stringify` writes, as it goes on the line. A text of megabytes takes five times as long to turn into bytes as
 * small ones do, above all where some of it is Bangla: a long list is written a part at a time.
 */
export function jsonBytes(value: unknown) {
  const written: Buffer[] = []
  let text = ''
  for (const piece of piecesOf(value)) {
    text += piece
    if (text.length < PART) continue
    written.push(Buffer.from(text))
    text = ''
  }
  return Buffer.concat([...written, Buffer.from(text)])
}

/** Letters. */
const PART = 16_384

function* piecesOf(value: unknown): Generator<string> {
  if (Array.isArray(value) && value.length) {
    let many = 1
    for (let at = 0, next = many; at < value.length; at = next, next += many) {
      const text = JSON.stringify(value.slice(at, next)).slice(1, -1)
      yield (at ? ',' : '[') + text
      // as many of the next as fill a part
      many = Math.ceil(((next - at) * PART) / text.length)
    }
    yield ']'
  } else if (isPlain(value)) {
    let before = '{'
    for (const [name, field] of Object.entries(value)) {
      if (field === undefined) continue
      yield `${before}${JSON.stringify(name)}:`
      yield* piecesOf(field)
      before = ','
    }
    yield before === '{' ? '{}' : '}'
  } else yield JSON.stringify(value) ?? 'null'
}

/** A date, and whatever else says itself how it is written, is left to `JSON.stringify`. */
const isPlain = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype
