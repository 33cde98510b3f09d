import sharp, { type SharpOptions } from 'sharp'
import { segmentsOf } from './jpeg-segments'

/** More than the cameras of phones take. A small file can be a picture as large as a field, and fill the memory. */
const MOST_DOTS = 70_000_000
/** JPEGs that show step by step have ten or so. Each goes over the whole picture, and may take no more than some letters. */
const MOST_SCANS = 100

/** A picture that somebody sent, to be drawn anew; one that would take too long or too much fails as a damaged one does. */
export const openPicture = (picture: Buffer, options?: SharpOptions) =>
  openDrawing(isText(picture) || scansIn(picture) > MOST_SCANS ? NO_PICTURE : picture, options)

/** One of our own, such as an SVG: from a stranger, a few lines of it could be drawn for hours. */
export const openDrawing = (drawing: Buffer, options?: SharpOptions) =>
  sharp(drawing, { limitInputPixels: MOST_DOTS, ...options })

const NO_PICTURE = Buffer.from('none')

/** Whether a phone would run out of memory or time over what it shows at once. */
export async function isTooLargeToShow(...pictures: Buffer[]) {
  let dots = 0
  for (const picture of pictures) dots += await dotsOf(picture)
  return dots > MOST_DOTS || pictures.some(picture => scansIn(picture) > MOST_SCANS)
}

/** Told by how the file begins; a damaged one is as good as small. */
async function dotsOf(picture: Buffer) {
  const { width, height } = await openPicture(picture, { limitInputPixels: false })
    .metadata()
    .catch(() => ({ width: 0, height: 0 }))
  return width * height
}

/** As drawings are: it begins with "<", maybe behind a space or a mark, or is packed. No picture does. */
const isText = ([first = 0]: Buffer) => [0x3c, 0x20, 0x09, 0x0a, 0x0d, 0xef, 0x1f].includes(first)

const SCAN = 0xda

/** How many times a JPEG goes over its picture. */
function scansIn(picture: Buffer) {
  let scans = 0
  for (const { kind } of segmentsOf(picture)) if (kind === SCAN) scans++
  return scans
}
