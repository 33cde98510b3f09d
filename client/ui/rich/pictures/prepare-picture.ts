/*
 * Turns a picked file into a data address short enough to be stored inside a document. Type and
 * size are checked before anything is decoded; then the picture is scaled down and encoded, PNG
 * first for a PNG, otherwise JPEG at falling quality. Each refusal is an error whose message is
 * written for the user.
 */
import { isPictureSource } from '../../../../model/rich/rich-doc'
import { loadPicture, whiteCanvas } from '../../../core/photo-to-jpeg'

export const PICTURE_TYPES = ['image/png', 'image/jpeg', 'image/webp', 'image/gif']

const LARGEST_FILE = 15 * 1024 * 1024
const WIDEST = 1400
/** In characters of the address that holds the picture. */
const LONGEST_PNG = 450_000
const LONGEST_JPEG = 650_000

/** A picture as an address that holds it, small enough to stand in a text. */
export async function preparePicture(file: File) {
  if (!PICTURE_TYPES.includes(file.type)) throw new Error('Use a PNG, JPEG, WebP or GIF picture.')
  if (file.size > LARGEST_FILE) throw new Error('That picture is over 15 MB.')
  const picture = await open(file)
  // Capped at 1, so nothing is enlarged: 3000 by 1500 becomes 1400 by 700, while 500 by 5000
  // stays.
  const factor = Math.min(1, WIDEST / picture.naturalWidth)
  const width = Math.max(1, Math.round(picture.naturalWidth * factor))
  const height = Math.max(1, Math.round(picture.naturalHeight * factor))

  if (file.type === 'image/png') {
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    const png = encode(picture, canvas, 'image/png')
    if (png.length < LONGEST_PNG) return png
  }
  const canvas = whiteCanvas(width, height)
  // Best first; the first address that fits wins.
  for (const quality of [0.84, 0.74, 0.62, 0.5]) {
    const jpeg = encode(picture, canvas, 'image/jpeg', quality)
    if (jpeg.length < LONGEST_JPEG) return jpeg
  }
  throw new Error('That picture is too detailed to keep. Try a smaller one.')
}

const UNREADABLE = "That picture couldn't be opened."

async function open(file: File) {
  const url = URL.createObjectURL(file)
  try {
    // Without await, the address would be revoked before the picture had loaded, and a failure
    // would slip past the catch.
    return await loadPicture(url)
  } catch {
    throw new Error(UNREADABLE)
  } finally {
    URL.revokeObjectURL(url)
  }
}

function encode(picture: HTMLImageElement, canvas: HTMLCanvasElement, type: string, quality?: number) {
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const address = canvas.toDataURL(type, quality)
  // a canvas larger than the browser can draw gives an empty one
  if (!isPictureSource(address)) throw new Error(UNREADABLE)
  return address
}
