import { positionOn } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Sealed } from '../../kernel/store/seal'
import { everyone } from '../../people'
import { shownNumbers, wholeNumbers } from './numbers'
import type { StoredProfile } from './profile-records'

/** As what somebody was paid for a month, and where to: their slip tells it also when that has changed. */
export interface PaidAs {
  desig: string
  bank: string
  acct: Sealed | null
  acctShown: string
}

export function paidAs(call: ChangeCall, profile: StoredProfile, day: string): PaidAs {
  const person = everyone(call).byId.get(profile.person)
  const { bank, acct: acctShown } = shownNumbers(call)(profile)
  const { acct } = wholeNumbers(call, profile)
  const desig = profile.desig || (person && positionOn(person, day).jobTitle) || ''
  return { desig, bank, acct: acct ? call.seal(acct) : null, acctShown }
}

export const shownPaidAs = (
  call: ReadCall,
  { acct, acctShown, ...paid }: PaidAs,
  numbers: 'hidden' | 'whole',
) => ({
  ...paid,
  acct: numbers === 'whole' && acct ? call.unseal(acct) : acctShown,
})
