import { saveWithFile } from '../../core/files'
import { useFilePicker } from '../../ui/form/use-file-picker'

interface PictureRules {
  /** bytes */
  most: number
  /** what to say of a file of another kind */
  unfit?: string
}

type Content = [b64: string, mime: string, name: string]

const KB = 1024
export const SIGNATURE_BYTES = 512 * KB
export const PICTURE_BYTES = 1024 * KB
export const CLEAR_BACKGROUND = 'Use a PNG (with a clear background) or a JPG.'

/** Lets somebody pick a picture for the company's papers, and gives it to `onPick` to save. */
export const usePicture = (onPick: (picture: File) => void) => useFilePicker('image/png,image/jpeg', onPick)

/** Sends a picture as the methods take it, unless it can't be used. */
export async function savePicture<Result>(
  file: File,
  { most, unfit = 'Use a PNG or JPG picture.' }: PictureRules,
  save: (...content: Content) => Promise<Result>,
) {
  if (!['image/png', 'image/jpeg'].includes(file.type)) throw new Error(unfit)
  if (file.size > most)
    throw new Error(`That picture is over ${sizeText(most)}. Save it smaller and try again.`)
  return saveWithFile(file, ({ b64, mime, name }) => save(b64, mime, name))
}

const sizeText = (bytes: number) => (bytes < 1024 * KB ? `${bytes / KB} KB` : `${bytes / KB / KB} MB`)
