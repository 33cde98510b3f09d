import type { FileData } from '../../model/kernel/files'
import { rpc } from './rpc'

/** A larger file goes up in parts of this size. */
const PART = 196_608
export const LARGEST_FILE = 15 * 1024 * 1024

export function readDataUrl(file: Blob) {
  return new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}

/** A picked file as it is sent with its content as a data URL. */
export async function readFileDataUrl(file: File): Promise<FileData> {
  const b64 = await readDataUrl(file).catch(() => {
    throw new Error(`Couldn't read ${file.name}`)
  })
  return { name: file.name, mime: file.type || guessMime(file.name), b64 }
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
export const guessMime = (name: string) =>
  MIMES[name.split('.').at(-1)?.toLowerCase() ?? ''] ?? 'application/octet-stream'

/** What a method takes wherever it takes base64: a small file itself, or "part:" and the id of one sent ahead. */
export async function uploadInParts(file: Blob, onProgress?: (percent: number) => void) {
  if (file.size <= PART) return readB64(file)
  let id = ''
  for (let sent = 0; sent < file.size; sent += PART) {
    const part = await rpc('files.part', { id, b64: await readB64(file.slice(sent, sent + PART)) })
    id = part.id
    onProgress?.(Math.round((Math.min(sent + PART, file.size) / file.size) * 100))
  }
  return `part:${id}`
}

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

export async function fileToB64(file: File): Promise<FileData> {
  if (file.size > LARGEST_FILE) throw new Error('That file is over 15 MB.')
  const b64 = await readB64(file).catch(() => {
    throw new Error('The file could not be read.')
  })
  return { name: file.name, mime: file.type || 'application/octet-stream', b64 }
}

export async function readAudio(recording: Blob) {
  const b64 = await readB64(recording).catch(() => {
    throw new Error('That recording could not be read. Try again.')
  })
  return { b64, mime: recording.type || 'audio/mp4' }
}

export async function readB64(file: Blob) {
  const url = await readDataUrl(file)
  // the media type of a recording may hold commas of its own
  return url.includes(',') ? url.slice(url.lastIndexOf(',') + 1) : ''
}
