/*
 * Rebuilds a plain font file from a WOFF file: it writes a new header and directory, then adds
 * each table, inflated where needed, and notes its new offset.
 */
import { inflateSync } from 'node:zlib'

/** The plain form of a font that was packed for the web, table by table. */
export function unpackFont(packed: Buffer) {
  const count = packed.readUInt16BE(12)
  const head = Buffer.alloc(12 + 16 * count)
  packed.copy(head, 0, 4, 8)
  head.writeUInt16BE(count, 4)
  const tables: Buffer[] = []
  let offset = head.length
  for (let index = 0; index < count; index++) {
    const entry = packed.subarray(44 + 20 * index)
    const [start, packedLength, length] = [4, 8, 12].map(at => entry.readUInt32BE(at)) as [
      number,
      number,
      number,
    ]
    const content = packed.subarray(start, start + packedLength)
    // Tables begin at multiples of four bytes, so one of 10 bytes takes 12, while the directory
    // keeps 10.
    const table = Buffer.alloc(Math.ceil(length / 4) * 4)
    // A table that packing did not make shorter is stored as it is.
    table.set(packedLength < length ? inflateSync(content) : content)
    tables.push(table)
    const own = head.subarray(12 + 16 * index)
    entry.copy(own, 0, 0, 4)
    entry.copy(own, 4, 16, 20)
    own.writeUInt32BE(offset, 8)
    own.writeUInt32BE(length, 12)
    offset += table.length
  }
  return Buffer.concat([head, ...tables])
}
