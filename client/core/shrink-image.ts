const LONGEST_SIDE = 2048
const JPEG_QUALITY = 0.85

/** What becomes of a picture, from so many bytes on. */
const SHRUNK: Record<string, { from: number; to: 'image/png' | 'image/jpeg' }> = {
  'image/png': { from: 1_572_864, to: 'image/png' },
  'image/jpeg': { from: 716_800, to: 'image/jpeg' },
  'image/webp': { from: 716_800, to: 'image/jpeg' },
}

/** A smaller copy of a large photo, so that it travels fast; anything else, and whatever can't be read, as it is. */
export async function shrinkImage(file: File): Promise<File> {
  const rule = SHRUNK[file.type]
  if (!rule || file.size < rule.from || typeof OffscreenCanvas === 'undefined') return file
  try {
    const smaller = await redraw(file, rule.to)
    if (!smaller || smaller.type !== rule.to || smaller.size >= file.size) return file
    const name = `${file.name.replace(/\.[^.]*$/, '')}.${rule.to === 'image/png' ? 'png' : 'jpg'}`
    return new File([smaller], name, { type: rule.to, lastModified: file.lastModified })
  } catch {
    return file
  }
}

async function redraw(file: File, type: 'image/png' | 'image/jpeg') {
  const picture = await createImageBitmap(file)
  try {
    const factor = Math.min(1, LONGEST_SIDE / Math.max(picture.width, picture.height))
    // only fewer pixels make a PNG smaller
    if (factor === 1 && type === 'image/png') return undefined
    const [width, height] = [Math.round(picture.width * factor), Math.round(picture.height * factor)]
    const canvas = new OffscreenCanvas(width, height)
    const context = canvas.getContext('2d')
    if (!context) return undefined
    if (type === 'image/jpeg') {
      // what was clear would turn black
      context.fillStyle = 'white'
      context.fillRect(0, 0, width, height)
    }
    context.drawImage(picture, 0, 0, width, height)
    return await canvas.convertToBlob({ type, quality: JPEG_QUALITY })
  } finally {
    picture.close()
  }
}
