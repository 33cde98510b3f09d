import { createCipheriv, createHmac, randomBytes } from 'node:crypto'
import { createReadStream, readSync, writeSync } from 'node:fs'
import { open, readFile } from 'node:fs/promises'
import { pipeline, type Readable } from 'node:stream'
import type { FileSource } from '../send-file'

/**
 * Stored files are sealed with their company's key, so that a copied disk shows no identity card. The cipher can begin
 * anywhere, which players need; that the content is whole, its name tells, which is its hash.
 */
export const MARK = Buffer.from('vkx sealed file\n')
const BLOCK = 16
export const HEAD = MARK.length + BLOCK

export interface StoredContent {
  path: string
  key: Uint8Array
}

/** The key for a company's files, so that the one for its texts never leaves the processes that work with data. */
export const fileKeyOf = (key: Buffer) => createHmac('sha256', key).update('files').digest()

export function sealContent(key: Uint8Array, content: Buffer) {
  const first = randomBytes(BLOCK)
  return Buffer.concat([MARK, first, cipherAt(key, first, 0).update(content)])
}

/** Goes on with a sealed file that is open for writing, at a place in its content. */
export function writeSealed(file: number, key: Uint8Array, content: Buffer, at: number) {
  const head = Buffer.alloc(HEAD)
  readSync(file, head, 0, HEAD, 0)
  const sealed = cipherAt(key, head.subarray(MARK.length), at).update(content)
  writeSync(file, sealed, 0, sealed.length, HEAD + at)
}

export async function readContent(path: string, key: Uint8Array) {
  const stored = await readFile(path)
  if (!isSealed(stored)) return stored
  return cipherAt(key, stored.subarray(MARK.length, HEAD), 0).update(stored.subarray(HEAD))
}

/** What is in the file, to be sent as a whole or in ranges. */
export async function contentSource(path: string, key: Uint8Array): Promise<FileSource> {
  const file = await open(path)
  const head = Buffer.alloc(HEAD)
  const { size } = await file.stat()
  await file.read(head, 0, HEAD, 0)
  await file.close()
  if (!isSealed(head)) return { size, read: (start, end) => createReadStream(path, { start, end }) }
  return {
    size: size - HEAD,
    read: (start, end) => readSealed(path, key, head.subarray(MARK.length), start, end),
  }
}

function readSealed(path: string, key: Uint8Array, first: Buffer, start: number, end: number): Readable {
  const sealed = createReadStream(path, { start: HEAD + start, end: HEAD + end })
  // whoever reads hears of a failure, and lets go of the file when they stop early
  return pipeline(sealed, cipherAt(key, first, start), () => {})
}

/** Seals and opens alike from a place in the content on: the cipher counts blocks in one number of 128 bits. */
function cipherAt(key: Uint8Array, first: Buffer, place: number) {
  const counter = (BigInt(`0x${first.toString('hex')}`) + BigInt(Math.floor(place / BLOCK))) % (1n << 128n)
  const start = Buffer.from(counter.toString(16).padStart(32, '0'), 'hex')
  const cipher = createCipheriv('aes-256-ctr', key, start)
  cipher.update(Buffer.alloc(place % BLOCK))
  return cipher
}

/** Files of an older build lie there as they came. */
export const isSealed = (stored: Buffer) => stored.subarray(0, MARK.length).equals(MARK)
