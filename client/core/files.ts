import type { FileData, FilePart } from '../../model/kernel/files'
import { isUnanswered, keepIdem, RpcError, rpc } from './rpc'

/** A larger file goes up in parts of this size. */
const PART = 196_608
export const LARGEST_FILE = 15 * 1024 * 1024
/** A tunnel, a lift or a restart of the service is no reason to give up. */
const LONGEST_GAP = 120_000

interface Sending {
  onProgress?(percent: number): void
  /** for people who aren't signed in */
  sendPart?(part: FilePart): Promise<{ id: string }>
}

/**
 * The one way to send a picked file: its content goes ahead, in parts where it is large, and then `save` hands it to
 * the method that keeps it. Called again with the same file, it goes on where it stopped.
 */
export async function saveWithFile<Result>(
  file: File,
  save: (file: FileData) => Promise<Result>,
  sending?: Sending,
) {
  const inThisSave = keepIdem()
  try {
    const b64 = await uploadInParts(file, sending)
    const mime = file.type || guessMime(file.name)
    return await inThisSave(() => save({ name: file.name, mime, b64 }))
  } catch (error) {
    if (error instanceof RpcError && error.code === 'upload') begun.delete(file)
    throw error
  }
}

/** How much of a file is up, and what the service calls it. */
const begun = new WeakMap<Blob, { id: string; sent: number }>()

/** What a method takes wherever it takes base64: a small file itself, or "part:" and the id of one sent ahead. */
async function uploadInParts(
  file: File,
  { onProgress, sendPart = part => rpc('files.part', part) }: Sending = {},
) {
  if (file.size <= PART) return readPart(file)
  let { id, sent } = begun.get(file) ?? { id: '', sent: 0 }
  while (sent < file.size) {
    const b64 = await readPart(file.slice(sent, sent + PART))
    const part = await overGaps(() => sendPart({ id, b64 }))
    id = part.id
    sent = Math.min(sent + PART, file.size)
    begun.set(file, { id, sent })
    onProgress?.(Math.round((sent / file.size) * 100))
  }
  return `part:${id}`
}

const readPart = (part: Blob) =>
  readB64(part).catch(() => {
    throw new Error('The file could not be read.')
  })

/** A part that comes twice does no harm, so it is sent until it is answered. */
async function overGaps<Answer>(send: () => Promise<Answer>) {
  const end = Date.now() + LONGEST_GAP
  for (;;) {
    try {
      return await send()
    } catch (error) {
      if (!isUnanswered(error) || Date.now() > end) throw error
    }
  }
}

const OFFICE = 'application/vnd.openxmlformats-officedocument'
const MIMES: Record<string, string> = {
  pdf: 'application/pdf',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
  doc: 'application/msword',
  docx: `${OFFICE}.wordprocessingml.document`,
  xls: 'application/vnd.ms-excel',
  xlsx: `${OFFICE}.spreadsheetml.sheet`,
  csv: 'text/csv',
  txt: 'text/plain',
}

/** For files whose type the browser doesn't know. */
const guessMime = (name: string) =>
  MIMES[name.split('.').at(-1)?.toLowerCase() ?? ''] ?? 'application/octet-stream'

/** Width and height of a picture; null for anything else. */
export async function imageSize(file: File): Promise<[number, number] | null> {
  if (!file.type.startsWith('image/')) return null
  const url = URL.createObjectURL(file)
  const image = new Image()
  try {
    await new Promise((resolve, reject) => {
      image.onload = resolve
      image.onerror = reject
      image.src = url
    })
    return image.naturalWidth && image.naturalHeight ? [image.naturalWidth, image.naturalHeight] : null
  } catch {
    return null
  } finally {
    URL.revokeObjectURL(url)
  }
}

/** The content alone, as base64. */
export function readB64(file: Blob) {
  return new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    // the media type before the content may hold commas of its own
    reader.onload = () => resolve(String(reader.result).split(',').at(-1) ?? '')
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}
