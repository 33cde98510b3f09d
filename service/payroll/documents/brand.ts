import type { PayBrand, PayImage, PaySigner } from '../../../model/payroll/pay-documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { pictureUrl, replacePicture } from '../../letters'
import { isOwner } from '../rights'
import { payrollSettings } from '../settings'

export const payBrand = (call: ReadCall): PayBrand => ({ ...signedWith(call), canEdit: isOwner(call) })

/** Also for slips that go out by themselves. */
export function signedWith(call: ReadCall) {
  const { signers, sigA, sigB, seal } = payrollSettings.get(call)
  const images = { sigA: pictureUrl(call, sigA), sigB: pictureUrl(call, sigB), seal: pictureUrl(call, seal) }
  return { signers, images }
}

export function saveSigners(call: ChangeCall, signers: Record<'a' | 'b', PaySigner>) {
  checkOwner(call)
  if (!signers.a.name) refuse('Name who signs first.')
  payrollSettings.save(call, { signers })
  return payBrand(call)
}

/** Without a picture the place is emptied. */
export function setImage(call: ChangeCall, image: PayImage, picture = '') {
  checkOwner(call)
  const before = payrollSettings.get(call)[image]
  payrollSettings.save(call, { [image]: replacePicture(call, before, picture) })
  return payBrand(call)
}

function checkOwner(call: ReadCall) {
  if (!isOwner(call)) refuse('Only an owner can change who signs pay documents.', 'forbidden')
}
