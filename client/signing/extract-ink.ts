/*
 * Turns a photo of a signature into a PNG data URL. The photo is drawn on a canvas of limited
 * size, its pixels are repainted as ink on transparency, and the box around the ink is cut out and
 * scaled to the size documents allow. An unreadable photo, one without ink and a browser without a
 * canvas context each throw an error worded for the user.
 */
import { SIGNATURE_SIZE } from '../../model/signing/signing'
import { loadPicture, whiteCanvas } from '../core/photo-to-jpeg'
import { INK, type InkBox, keepOnlyInk } from './ink'

const LONGEST_SIDE = 1600
/** px around the ink */
const MARGIN = 10

/** The signature on a photo of paper, as a picture of nothing but its ink. */
export async function extractSignatureInk(photo: string, colour = INK) {
  const picture = await loadPicture(photo).catch(() => {
    throw new Error("That picture couldn't be read.")
  })
  // Only ever shrinks: 4000 by 3000 gives 0.4 and so 1600 by 1200, while a photo 800 px wide keeps
  // its size.
  const factor = Math.min(1, LONGEST_SIDE / Math.max(picture.naturalWidth, picture.naturalHeight))
  const canvas = whiteCanvas(
    Math.max(1, Math.round(picture.naturalWidth * factor)),
    Math.max(1, Math.round(picture.naturalHeight * factor)),
  )
  const context = contextOf(canvas)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const pixels = context.getImageData(0, 0, canvas.width, canvas.height)
  // Repaints `pixels.data` in place. That is a copy, so the canvas still shows the photo until the
  // pixels are put back, which has to happen before the crop.
  const box = keepOnlyInk(pixels.data, canvas.width, colour)
  if (!box) throw new Error('No signature found in that picture. Try a clear photo of it on white paper.')
  context.putImageData(pixels, 0, 0)
  return cropToInk(canvas, box)
}

/** Every signature is as large as documents allow, however small it was written. */
export function cropToInk(canvas: HTMLCanvasElement, { left, top, right, bottom }: InkBox) {
  // Both edges belong to the ink, hence the 1: ink from 5 to 25 is 21 px wide, and 41 with its
  // margins.
  const width = right - left + 1 + 2 * MARGIN
  const height = bottom - top + 1 + 2 * MARGIN
  // The smaller ratio fits both sides without stretching, and may be above 1 for small writing.
  const scale = Math.min(SIGNATURE_SIZE.height / height, SIGNATURE_SIZE.width / width)
  const cropped = Object.assign(document.createElement('canvas'), {
    width: Math.max(1, Math.round(width * scale)),
    height: Math.max(1, Math.round(height * scale)),
  })
  const context = contextOf(cropped)
  context.imageSmoothingQuality = 'high'
  // Uses the rounded canvas size and not `scale`, so the drawing fills the canvas to its edges.
  context.scale(cropped.width / width, cropped.height / height)
  context.drawImage(canvas, MARGIN - left, MARGIN - top)
  return cropped.toDataURL('image/png')
}

export function contextOf(canvas: HTMLCanvasElement) {
  const context = canvas.getContext('2d', { willReadFrequently: true })
  if (!context) throw new Error("This browser can't draw here. Try another one.")
  return context
}
