import { segmentsOf } from './jpeg-segments'

/** Bytes, in which all kinds but JPEG say it. */
const HEAD = 30

/** A picture's width and height in dots, as its file says where it begins: at once, for pages that leave room for it. */
export function pictureSize(picture: Buffer): [width: number, height: number] | undefined {
  if (picture.length < HEAD) return undefined
  const kind = picture.toString('latin1', 0, 16)
  if (kind.startsWith('\x89PNG')) return [picture.readUInt32BE(16), picture.readUInt32BE(20)]
  if (kind.startsWith('GIF')) return [picture.readUInt16LE(6), picture.readUInt16LE(8)]
  if (kind.endsWith('WEBPVP8X')) return [picture.readUIntLE(24, 3) + 1, picture.readUIntLE(27, 3) + 1]
  if (kind.endsWith('WEBPVP8 ')) return [picture.readUInt16LE(26) & 0x3fff, picture.readUInt16LE(28) & 0x3fff]
  if (kind.endsWith('WEBPVP8L')) {
    const sides = picture.readUInt32LE(21)
    return [(sides & 0x3fff) + 1, ((sides >> 14) & 0x3fff) + 1]
  }
  return jpegSize(picture)
}

/** Tables, which have kinds among those of frames. */
const TABLES = [0xc4, 0xc8, 0xcc]

function jpegSize(picture: Buffer): [width: number, height: number] | undefined {
  for (const { kind, at } of segmentsOf(picture))
    if (kind >= 0xc0 && kind <= 0xcf && !TABLES.includes(kind) && at + 9 <= picture.length)
      return [picture.readUInt16BE(at + 7), picture.readUInt16BE(at + 5)]
  return undefined
}
