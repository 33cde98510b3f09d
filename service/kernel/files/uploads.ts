import { closeSync, futimesSync, openSync, rmSync, statSync, writeSync } from 'node:fs'
import { join } from 'node:path'
import type { ChangeCall } from '../call'
import type { Company } from '../company'
import { randomText } from '../ids'
import { job } from '../job'
import { refuse } from '../refusal'
import { decodeBase64 } from './base64'
import { noteLoose } from './loose-files'
import { fileKeyOf, HEAD, readContent, sealContent, writeSealed } from './sealed-content'
import { sweepLater } from './sweep'

const LONGEST_PART = 196_608
const MOST = 64 * 1024 * 1024

/**
 * Adds a part to an upload and answers the id to go on with. The id says how much is in, so that a part sent again
 * lands where it already was.
 */
export function addPart(call: ChangeCall, { id, b64 }: { id: string; b64: string }) {
  const { uploads, key } = call.company
  const bytes = decodeBase64(b64)
  const { name, size, present } = id
    ? uploadOf(call.company, id)
    : { name: randomText(), size: 0, present: 0 }
  if (bytes.length > LONGEST_PART || size + bytes.length > MOST) refuse('This is too large to send.')
  // whoever goes back to its beginning still has all of it lying here
  noteLoose(call, name, Math.max(size + bytes.length, present))
  const file = openSync(join(uploads, name), id ? 'r+' : 'wx')
  try {
    if (id) writeSealed(file, fileKeyOf(key), bytes, size)
    else writeSync(file, sealContent(fileKeyOf(key), bytes))
    futimesSync(file, call.now, call.now)
  } finally {
    closeSync(file)
  }
  sweepLater(call)
  return `${name}-${size + bytes.length}`
}

export async function uploadedContent(company: Company, id: string) {
  const { name, size } = uploadOf(company, id)
  const content = await readContent(join(company.uploads, name), fileKeyOf(company.key))
  return { upload: name, bytes: content.subarray(0, size) }
}

/** Once a record keeps what was sent; until then the same save may come again. */
export const dropUpload = job('files.upload', {
  run({ company }, name: string) {
    rmSync(join(company.uploads, name), { force: true })
    company.db.run('DELETE FROM loose_file WHERE name = ?', name)
  },
})

function uploadOf({ uploads }: Company, id: string) {
  const [, name, size] = /^([a-z0-9]{16})-(\d{1,9})$/.exec(id) ?? []
  const file = name && statSync(join(uploads, name), { throwIfNoEntry: false })
  const present = file ? file.size - HEAD : -1
  if (!name || present < Number(size)) return refuse('This upload has ended. Send the file again.', 'upload')
  return { name, size: Number(size), present }
}
