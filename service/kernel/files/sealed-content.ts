import { createCipheriv, createDecipheriv, createHmac, randomBytes } from 'node:crypto'
import { createReadStream } from 'node:fs'
import { open, readFile } from 'node:fs/promises'
import type { Readable } from 'node:stream'
import type { FileSource } from '../send-file'

/**
 * Stored files are sealed with their company's key, so that a copied disk shows no identity card. The cipher can begin
 * anywhere, which players need; that the content is whole, its name tells, which is its hash.
 */
export const MARK = Buffer.from('vkx sealed file\n')
const BLOCK = 16
const HEAD = MARK.length + BLOCK

/** The key for a company's files, so that the one for its texts never leaves the threads that work with data. */
export const fileKeyOf = (key: Buffer) => createHmac('sha256', key).update('files').digest()

export function sealContent(key: Uint8Array, content: Buffer) {
  const start = randomBytes(BLOCK)
  return Buffer.concat([MARK, start, createCipheriv('aes-256-ctr', key, start).update(content)])
}

export async function readContent(path: string, key: Uint8Array) {
  const stored = await readFile(path)
  if (!isSealed(stored)) return stored
  return createDecipheriv('aes-256-ctr', key, stored.subarray(MARK.length, HEAD)).update(
    stored.subarray(HEAD),
  )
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
  const block = Math.floor(start / BLOCK)
  const decipher = createDecipheriv('aes-256-ctr', key, counterAt(first, block))
  decipher.update(Buffer.alloc(start % BLOCK))
  return createReadStream(path, { start: HEAD + start, end: HEAD + end }).pipe(decipher)
}

/** The cipher counts blocks in one number of 128 bits. */
function counterAt(first: Buffer, block: number) {
  const counter = (BigInt(`0x${first.toString('hex')}`) + BigInt(block)) % (1n << 128n)
  return Buffer.from(counter.toString(16).padStart(32, '0'), 'hex')
}

/** Files of an older build lie there as they came. */
export const isSealed = (stored: Buffer) => stored.subarray(0, MARK.length).equals(MARK)
