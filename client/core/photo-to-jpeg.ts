const LONGEST_SIDE = 1600
/** As letters of a data link; better quality isn't worth a longer wait. */
const LARGEST = 2_600_000

/** A photo as a JPEG that is small enough to send from a phone. */
export async function photoToJpeg(file: File) {
  const url = URL.createObjectURL(file)
  const picture = await loadPicture(url).finally(() => URL.revokeObjectURL(url))
  const factor = Math.min(1, LONGEST_SIDE / Math.max(picture.naturalWidth, picture.naturalHeight))
  const [width, height] = [picture.naturalWidth, picture.naturalHeight].map(side => Math.round(side * factor))
  const canvas = whiteCanvas(width as number, height as number)
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height)

  let quality = 0.82
  let link = canvas.toDataURL('image/jpeg', quality)
  while (link.length > LARGEST && quality > 0.4) {
    quality -= 0.12
    link = canvas.toDataURL('image/jpeg', quality)
  }
  return { b64: link.slice(link.indexOf(',') + 1), mime: 'image/jpeg', name: jpegName(file.name) }
}

export async function loadPicture(url: string) {
  const picture = new Image()
  picture.src = url
  await picture.decode().catch(() => {
    throw new Error('That file is not a photo we can read.')
  })
  return picture
}

/** What is clear in a picture would turn black in a JPEG. */
export function whiteCanvas(width: number, height: number) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d')
  if (context) {
    context.fillStyle = 'white'
    context.fillRect(0, 0, width, height)
  }
  return canvas
}

export const jpegName = (name: string) => `${name.replace(/\.[^.]*$/, '')}.jpg`
