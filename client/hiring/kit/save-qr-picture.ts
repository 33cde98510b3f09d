/*
 * Draws a text as a QR code on a canvas that is never put on the page, and downloads it as a PNG.
 */
import { downloadFile } from '../../core/open-file'

/** Units of white around the code, and pixels to a unit: sharp on a poster. */
const QUIET = 4
const PIXELS = 12

export async function saveQrPicture(text: string, name: string) {
  const { encodeQr } = await import('../../ui/encode-qr')
  const modules = encodeQr(text)
  const canvas = document.createElement('canvas')
  // The white margin counts on both sides: a code of 29 modules gives (29 + 8) × 12 = 444 pixels.
  canvas.width = canvas.height = (modules.length + 2 * QUIET) * PIXELS
  const pen = canvas.getContext('2d') as CanvasRenderingContext2D
  // A new canvas is transparent, so without this fill the margin and the light modules would be
  // see-through in the PNG.
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.fillStyle = '#000'
  for (const [y, row] of modules.entries())
    for (const [x, isDark] of row.entries())
      if (isDark) pen.fillRect((x + QUIET) * PIXELS, (y + QUIET) * PIXELS, PIXELS, PIXELS)
  downloadFile({ name: `${name}.png`, url: canvas.toDataURL('image/png') })
}
