import { PICTURE_BYTES, SIGNATURE_BYTES, tooLargeText } from '../../../model/letters/picture-sizes'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { openPicture } from '../../kernel/files/open-picture'
import { sentContent } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import { kind } from '../../kernel/store/kind'
import type { Sealed } from '../../kernel/store/seal'

/** What letters are drawn with: signatures and the seal among them, so they are as locked as identity papers. */
export const Pictures = kind<{ picture: Sealed }>('letter_picture', { area: null, download: false })

interface Limits {
  /** bytes */
  most: number
  /** pixels, as wide as paper shows any of */
  width: number
  height: number
}

export const LOGO: Limits = { most: PICTURE_BYTES, width: 1000, height: 600 }
export const SIGNATURE: Limits = { most: SIGNATURE_BYTES, width: 1000, height: 400 }
export const SEAL: Limits = { most: PICTURE_BYTES, width: 600, height: 600 }
export const STRIP: Limits = { most: PICTURE_BYTES, width: 2400, height: 800 }

/** Drawn anew in the size that paper needs: letters carry these pictures, and nothing else that was in the file. */
export async function readPicture(call: ReadCall, content: string, limits: Limits) {
  const { bytes } = await sentContent(call, content)
  if (!bytes.length) refuseKind()
  if (bytes.length > limits.most) refuse(tooLargeText(limits.most))
  const sent = openPicture(bytes)
  const { format } = await sent.metadata().catch(refuseKind)
  if (format !== 'png' && format !== 'jpeg') return refuseKind()
  const drawn = await sent
    .autoOrient()
    .resize({ width: limits.width, height: limits.height, fit: 'inside', withoutEnlargement: true })
    .toBuffer()
    .catch(refuseKind)
  return `data:image/${format};base64,${drawn.toString('base64')}`
}

const refuseKind = () => refuse('Use a PNG or JPG picture.')

/** Keeps a data URL in the place of an earlier picture; answers its id, empty for none. */
export function replacePicture(call: ChangeCall, before: string, picture = '') {
  const pictures = call.records(Pictures)
  if (before) pictures.remove(before)
  return picture && pictures.add({ picture: call.seal(picture) }).id
}

/** As a data URL; empty for none. */
export function pictureUrl(call: ReadCall, id = '') {
  const kept = id && call.records(Pictures).get(id)
  return kept ? call.unseal(kept.picture) : ''
}
