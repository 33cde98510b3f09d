const LONGEST_SIDE = 1600
/** In bytes; better quality isn't worth a longer wait. */
const LARGEST = 1_950_000

const UNREADABLE = 'That file is not a photo we can read.'

/** A photo as a JPEG that is small enough to send from a phone. */
export async function photoToJpeg(file: File) {
  const url = URL.createObjectURL(file)
  const picture = await loadPicture(url).finally(() => URL.revokeObjectURL(url))
  const factor = Math.min(1, LONGEST_SIDE / Math.max(picture.naturalWidth, picture.naturalHeight))
  const [width, height] = [picture.naturalWidth, picture.naturalHeight].map(side => Math.round(side * factor))
  const canvas = whiteCanvas(width as number, height as number)
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height)

  let quality = 0.82
  let photo = await encode(canvas, quality)
  while (photo.size > LARGEST && quality > 0.4) {
    quality -= 0.12
    photo = await encode(canvas, quality)
  }
  return new File([photo], jpegName(file.name), { type: 'image/jpeg' })
}

const encode = (canvas: HTMLCanvasElement, quality: number) =>
  new Promise<Blob>((resolve, reject) =>
    canvas.toBlob(photo => (photo ? resolve(photo) : reject(new Error(UNREADABLE))), 'image/jpeg', quality),
  )

export async function loadPicture(url: string) {
  const picture = new Image()
  picture.src = url
  await picture.decode().catch(() => {
    throw new Error(UNREADABLE)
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
