/*
 * Stores the company's logo and answers with the same file as a data URL, so a caller can show it
 * without asking the server.
 */
import { PICTURE_BYTES } from '../../../model/letters/picture-sizes'
import { rpc } from '../../core/rpc'
import { CLEAR_BACKGROUND, savePicture } from './use-picture'

/** Makes a picture the company's logo, and answers it as a data URL. */
export async function saveLogo(picture: File) {
  // Content that starts with 'part:' is passed on as it is; other content becomes a data URL, such
  // as `data:image/png;base64,…`.
  const save = (b64: string, mime: string, name: string) =>
    rpc('legacy:apiKxLogo', b64.startsWith('part:') ? b64 : `data:${mime};base64,${b64}`, name, mime)
  await savePicture(picture, { most: PICTURE_BYTES, unfit: CLEAR_BACKGROUND }, save)
  return dataUrlOf(picture)
}

const dataUrlOf = (file: File) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(new Error(`Couldn't read ${file.name}`))
    reader.readAsDataURL(file)
  })
