import type { Page, PictureMark } from '../../../model/papers/page'
import { openDrawing, openPicture } from '../files/open-picture'

/** Dots a point: 300 an inch. */
const SHARPNESS = 300 / 72

/**
 * The pictures of a paper by their source, no larger than they are printed: PDFs take no drawings, and not every kind
 * of PNG. What can't be read is left out.
 */
export async function printablePictures(pages: Page[]) {
  const widest = new Map<string, number>()
  for (const { source, width } of pages.flatMap(({ marks }) => marks.filter(isPicture)))
    widest.set(source, Math.max(width, widest.get(source) ?? 0))
  const ready = [...widest].map(async ([source, width]) => [source, await printable(source, width)] as const)
  return new Map(await Promise.all(ready))
}

const isPicture = (mark: Page['marks'][number]): mark is PictureMark => mark.kind === 'picture'

async function printable(source: string, printedWidth: number) {
  const [head = '', content = ''] = source.split(',')
  const bytes = Buffer.from(content, 'base64')
  const width = Math.ceil(printedWidth * SHARPNESS)
  try {
    const opened = head.includes('svg')
      ? openDrawing(bytes, { density: await densityFor(bytes, width) })
      : openPicture(bytes)
    const picture = opened.autoOrient().resize({ width, withoutEnlargement: true })
    const isPhoto = head.includes('jpeg')
    const ready = await (isPhoto ? picture.jpeg({ quality: 90 }) : picture.png()).toBuffer()
    return `data:image/${isPhoto ? 'jpeg' : 'png'};base64,${ready.toString('base64')}`
  } catch {
    return undefined
  }
}

/** A drawing has no dots of its own; 72 make each of its units one. */
async function densityFor(drawing: Buffer, width: number) {
  const { width: units = width } = await openDrawing(drawing, { density: 72 }).metadata()
  return Math.min(10_000, Math.max(1, (72 * width) / units))
}
