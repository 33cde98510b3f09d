import { type MySignatureRecord, SIGNATURE_SIZE } from '../../model/signing/signing'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { decodeBase64 } from '../kernel/files/base64'
import { openPicture } from '../kernel/files/open-picture'
import { refuse } from '../kernel/refusal'
import { kind } from '../kernel/store/kind'
import type { Sealed } from '../kernel/store/seal'
import { People } from '../people'

/** Each has the id of the person whose it is. */
export const Signatures = kind<{ picture: Sealed }>('signature', {
  area: 'signing',
  about: 'id',
  scoped: true,
  download: false,
})

export const hasSignature = (call: ReadCall) => Boolean(call.records(Signatures).get(call.me.id))

/** The caller's own: nobody gets anybody else's to sign with, also not an owner who looks at the app as them. */
export function ownPicture(call: ReadCall) {
  const saved = call.records(Signatures).get(call.me.id)
  return saved && call.actor?.id === call.me.id ? call.unseal(saved.picture) : ''
}

export function ownSignature(call: ReadCall): MySignatureRecord {
  const { name, jobTitle } = call.records(People).need(call.me.id)
  return { image: ownPicture(call), name, title: jobTitle ?? '' }
}

/** Drawn anew, so that nothing but the picture itself comes in. */
export async function readSignature(picture: string) {
  const unfit = () => refuse('Use a picture of your signature, as this page makes it.')
  if (!/^data:image\/png;base64,[A-Za-z\d+/]+={0,2}$/.test(picture)) return unfit()
  const drawn = openPicture(decodeBase64(picture), {
    limitInputPixels: SIGNATURE_SIZE.width * SIGNATURE_SIZE.height,
  })
  const { format, width, height } = await drawn.metadata().catch(unfit)
  if (format !== 'png' || width > SIGNATURE_SIZE.width || height > SIGNATURE_SIZE.height) return unfit()
  const clean = await drawn.png().toBuffer().catch(unfit)
  return `data:image/png;base64,${clean.toString('base64')}`
}

export function saveSignature(call: ChangeCall, picture: string) {
  call.records(Signatures).put({ id: call.me.id, picture: call.seal(picture) })
}

/** What they signed keeps it. */
export function removeSignature(call: ChangeCall) {
  const signatures = call.records(Signatures)
  if (signatures.get(call.me.id)) signatures.remove(call.me.id)
}
