import { createHash } from 'node:crypto'
import { existsSync } from 'node:fs'
import { rename, utimes, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { safeFileName } from '../../../model/file-names'
import type { FileData } from '../../../model/kernel/files'
import type { ReadCall } from '../call'
import type { Company } from '../company'
import { randomText } from '../ids'
import { refuse } from '../refusal'
import { addFileBytes } from '../room'
import { decodeBase64 } from './base64'
import { noteLoose } from './loose-files'
import { isTooLargeToShow } from './open-picture'
import { realType } from './real-type'
import { fileKeyOf, readContent, sealContent } from './sealed-content'
import { uploadedContent } from './uploads'

/** A file whose content is in the company's folder; without `keepFile` it is swept from there after a day. */
export interface ReceivedFile {
  name: string
  mime: string
  size: number
  sha256: string
  /** what it was sent in parts as */
  upload?: string
}

interface Limits {
  /** beginnings of the media types that will do */
  types?: string[]
  /** bytes */
  most?: number
}

export const MB = 1024 * 1024
/** Letters. No name or note that is sent along has as many. */
const LONG = 3000
export const PICTURES = ['image/png', 'image/jpeg', 'image/webp', 'image/gif']

/**
 * Takes in a sent file, in a method's `prepare`: checks its size and what it really is, and stores its content,
 * once however often it comes. The content is base64, a data URL, or `part:` and the id of an upload.
 */
export async function receiveFile(
  call: Pick<ReadCall, 'company' | 'office' | 'now' | 'caller' | 'taken'>,
  { name, mime, b64 }: FileData,
  { types, most = 15 * MB }: Limits = {},
): Promise<ReceivedFile> {
  const { bytes, upload } = await sentContent(call, b64)
  if (bytes.length > most) refuse(`That file is over ${Math.floor(most / MB)} MB.`)
  const type = await realType(bytes, mime)
  if (types && !types.some(wanted => type.startsWith(wanted))) refuse("This kind of file can't be used here.")
  // whoever opens it would wait for their phone to draw it
  if (type.startsWith('image/') && (await isTooLargeToShow(bytes)))
    refuse('This picture is too wide and high to be shown. Save it smaller, and send that.')
  const sha256 = createHash('sha256').update(bytes).digest('hex')
  noteLoose(call, sha256, bytes.length)
  await store(call, sha256, bytes)
  return { name: safeFileName(name), mime: type, size: bytes.length, sha256, ...(upload && { upload }) }
}

/** What somebody sent, in whichever way it came. */
export const sentContent = async (
  { company, taken }: Pick<ReadCall, 'company' | 'taken'>,
  b64: string,
): Promise<{ bytes: Buffer; upload?: string }> => {
  if (b64.startsWith('part:')) return uploadedContent(company, b64.slice(5))
  // what is short may well stand in another field, too
  if (b64.length > LONG) taken.add(b64)
  return { bytes: decodeBase64(b64) }
}

export function contentOf(company: Company, file: Pick<ReceivedFile, 'sha256'>) {
  const { path, key } = contentAt(company, file)
  return readContent(path, key)
}

/** Where it lies, and what opens it. */
export const contentAt = (company: Company, { sha256 }: Pick<ReceivedFile, 'sha256'>) => ({
  path: contentPath(company, sha256),
  key: fileKeyOf(company.key),
})

const contentPath = ({ files }: Company, sha256: string) => join(files, sha256)

/** The time of the file says when its content last came in, for the sweep. */
async function store({ company, now }: Pick<ReadCall, 'company' | 'now'>, sha256: string, bytes: Buffer) {
  const path = contentPath(company, sha256)
  if (!existsSync(path)) {
    const draft = join(company.uploads, randomText())
    await writeFile(draft, sealContent(fileKeyOf(company.key), bytes), { flush: true })
    await rename(draft, path)
    addFileBytes(company, bytes.length)
  }
  await utimes(path, now, now)
}
