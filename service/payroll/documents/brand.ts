/*
 * Reads and changes who signs pay documents and with which pictures, all of it kept in
 * payrollSettings. Reading leaves the pictures out for those who can't issue documents. Both ways
 * of changing something check for an owner first, save, and answer with the brand read anew.
 */
import type { PayBrand, PayImage, PaySigner } from '../../../model/payroll/pay-documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { mayCall } from '../../kernel/rights'
import { pictureUrl, replacePicture } from '../../letters'
import { isOwner } from '../rights'
import { payrollSettings } from '../settings'

/**
 * imagesHidden is left out rather than false when the pictures are shown. It tells a hidden
 * picture from one that was never set, as both come as an empty string.
 */
export const payBrand = (call: ReadCall): PayBrand => ({
  ...signedWith(call),
  ...(!signsWithThem(call) && { imagesHidden: true }),
  canEdit: isOwner(call),
})

export function signedWith(call: ReadCall) {
  const { signers, sigA, sigB, seal } = payrollSettings.get(call)
  const shown = (picture: string) => (signsWithThem(call) ? pictureUrl(call, picture) : '')
  return { signers, images: { sigA: shown(sigA), sigB: shown(sigB), seal: shown(seal) } }
}

/** Whoever may only look at pay documents could copy a signature from them. Slips also go out by themselves. */
const signsWithThem = (call: ReadCall) => !call.actor || mayCall(call, call.me, 'payroll.doc.pdf')

export const paySeal = (call: ReadCall) => pictureUrl(call, payrollSettings.get(call).seal)

export function saveSigners(call: ChangeCall, signers: Record<'a' | 'b', PaySigner>) {
  checkOwner(call)
  // Only the first signer is required; the second may have an empty name.
  if (!signers.a.name) refuse('Name who signs first.')
  payrollSettings.save(call, { signers })
  return payBrand(call)
}

/** Without a picture the place is emptied. */
export function setImage(call: ChangeCall, image: PayImage, picture = '') {
  checkOwner(call)
  // Read before saving, because replacePicture needs the old picture as well as the new one.
  const before = payrollSettings.get(call)[image]
  payrollSettings.save(call, { [image]: replacePicture(call, before, picture) })
  return payBrand(call)
}

function checkOwner(call: ReadCall) {
  if (!isOwner(call)) refuse('Only an owner can change who signs pay documents.', 'forbidden')
}
