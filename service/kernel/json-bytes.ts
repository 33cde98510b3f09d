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
const MANY = 100

function* piecesOf(value: unknown): Generator<string> {
  if (Array.isArray(value) && value.length > MANY) {
    for (let at = 0; at < value.length; at += MANY)
      yield (at ? ',' : '[') + JSON.stringify(value.slice(at, at + MANY)).slice(1, -1)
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
