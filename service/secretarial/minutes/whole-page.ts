import { openPicture } from '../../kernel/files/open-picture'

/** Pixels: a photo on which a page can be read has more. */
const SHORTEST_SIDE = 600
const WIDEST = 1.6
const ROWS = 200
const LEAST_WRITTEN = ROWS / 8
const INK = 110

/** Whether a picture shows a written page, and not a signature alone. */
export async function showsWholePage(picture: Buffer) {
  const { width, height } = await openPicture(picture)
    .autoOrient()
    .toBuffer({ resolveWithObject: true })
    .then(
      ({ info }) => info,
      () => ({ width: 0, height: 0 }),
    )
  if (Math.min(width, height) < SHORTEST_SIDE || width > height * WIDEST) return false
  const dots = await openPicture(picture)
    .autoOrient()
    .flatten({ background: 'white' })
    .greyscale()
    .normalise()
    .resize(ROWS, ROWS, { fit: 'fill', kernel: 'nearest' })
    .raw()
    .toBuffer()
  const written = Array.from({ length: ROWS }, (_, row) =>
    dots.subarray(row * ROWS, (row + 1) * ROWS).some(dot => dot < INK),
  )
  return written.filter(Boolean).length >= LEAST_WRITTEN
}
