const END = 0xd9

/** What a JPEG is put together from, and where each begins. Between its scans stand segments, which say how long they are. */
export function* segmentsOf(picture: Buffer) {
  if (picture[0] !== 0xff) return
  for (let at = 2; at > 0 && at + 4 <= picture.length; at = picture.indexOf(0xff, at)) {
    const kind = picture[at + 1] as number
    if (kind === END) return
    const isWithin = kind <= 1 || (kind >= 0xd0 && kind <= 0xd7)
    if (kind === 0xff || isWithin) {
      at += isWithin ? 2 : 1
      continue
    }
    yield { kind, at }
    at += 2 + picture.readUInt16BE(at + 2)
  }
}
