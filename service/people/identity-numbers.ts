import { digitsOnly } from '../../model/bangla-digits'
import { todayBd } from '../../model/dates'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'

/** NID and TIN as digits alone, whoever types them; a number that neither can be is refused. */
export function identityNumbers({
  nid = '',
  tin = '',
}: {
  nid?: string | undefined
  tin?: string | undefined
}) {
  const digits = { nid: digitsOnly(nid), tin: digitsOnly(tin) }
  if (nid && ![10, 13, 17].includes(digits.nid.length)) refuse('An NID number has 10, 13 or 17 digits.')
  if (tin && digits.tin.length !== 12) refuse('A TIN has 12 digits.')
  return digits
}

export function checkBirthDate(call: ReadCall, dateOfBirth: string) {
  if (dateOfBirth >= todayBd(call.now)) refuse('Check the year in the date of birth.')
}
