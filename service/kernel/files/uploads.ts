import { closeSync, futimesSync, openSync, statSync, writeSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { ChangeCall } from '../call'
import type { Company } from '../company'
import { randomText } from '../ids'
import { refuse } from '../refusal'
import { decodeBase64 } from './base64'
import { noteLoose } from './loose-files'
import { sweepLater } from './sweep'

const LONGEST_PART = 196_608
const MOST = 64 * 1024 * 1024

/**
 * Adds a part to an upload and answers the id to go on with. The id says how much is in, so that a part sent again
 * lands where it already was.
 */
export function addPart(call: ChangeCall, { id, b64 }: { id: string; b64: string }) {
  const bytes = decodeBase64(b64)
  const { name, size } = id ? uploadOf(call.company, id) : { name: randomText(), size: 0 }
  if (bytes.length > LONGEST_PART || size + bytes.length > MOST) refuse('This is too large to send.')
  noteLoose(call, name, size + bytes.length)
  const file = openSync(join(call.company.uploads, name), id ? 'r+' : 'wx')
  try {
    writeSync(file, bytes, 0, bytes.length, size)
    futimesSync(file, call.now, call.now)
  } finally {
    closeSync(file)
  }
  sweepLater(call)
  return `${name}-${size + bytes.length}`
}

export async function uploadedContent(company: Company, id: string) {
  const { name, size } = uploadOf(company, id)
  return { upload: name, bytes: (await readFile(join(company.uploads, name))).subarray(0, size) }
}

function uploadOf({ uploads }: Company, id: string) {
  const [, name, size] = /^([a-z0-9]{16})-(\d{1,9})$/.exec(id) ?? []
  const present = name && statSync(join(uploads, name), { throwIfNoEntry: false })
  if (!present || present.size < Number(size)) return refuse('This upload has ended. Send the file again.')
  return { name, size: Number(size) }
}
