import sharp, { type SharpOptions } from 'sharp'

/** More than the cameras of phones take. A small file can be a picture as large as a field, and fill the memory. */
const MOST_DOTS = 70_000_000

/** A picture that somebody sent, to be drawn anew; one that is too large fails as a damaged one does. */
export const openPicture = (picture: Buffer | string, options?: SharpOptions) =>
  sharp(picture, { limitInputPixels: MOST_DOTS, ...options })

/** Whether a phone would run out of memory over what it shows at once. */
export async function isTooLargeToShow(...pictures: Buffer[]) {
  let dots = 0
  for (const picture of pictures) dots += await dotsOf(picture)
  return dots > MOST_DOTS
}

/** Told by how the file begins; a damaged one is as good as small. */
async function dotsOf(picture: Buffer) {
  const { width, height } = await sharp(picture)
    .metadata()
    .catch(() => ({ width: 0, height: 0 }))
  return width * height
}
