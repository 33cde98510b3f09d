import { tooLargeText } from '../../../model/letters/picture-sizes'
import { saveWithFile } from '../../core/files'
import { useFilePicker } from '../../ui/form/use-file-picker'

interface PictureRules {
  /** bytes */
  most: number
  /** what to say of a file of another kind */
  unfit?: string
}

type Content = [b64: string, mime: string, name: string]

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
  if (file.size > most) throw new Error(tooLargeText(most))
  return saveWithFile(file, ({ b64, mime, name }) => save(b64, mime, name))
}
