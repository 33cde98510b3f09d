import { isWallet } from '../../../model/people/payout'
import { positionOn } from '../../../model/people/person'
import { walletNumber } from '../../../model/phone'
import type { ReadCall } from '../../kernel/call'
import type { Sealed } from '../../kernel/store/seal'
import { everyone, openPayNumbers } from '../../people'
import { shownNumbers } from './numbers'
import type { StoredProfile } from './profile-records'

/**
 * A colleague is called as in People, whatever was typed: whoever approves pay reads by the name where it goes. Others
 * are called as in their profile, as is who deleted their account.
 */
export function nameOnPay(call: ReadCall, { person, name }: Pick<StoredProfile, 'person' | 'name'>) {
  const colleague = everyone(call).byId.get(person)
  return colleague && !colleague.isForgotten ? colleague.name : name
}

/** As what somebody was paid for a month, and where to: their slip tells it also when that has changed. */
export interface PaidAs {
  designation: string
  bank: string
  account: Sealed | null
  accountShown: string
  /** of the bank's branch */
  routing?: string
}

export function paidAs(call: ReadCall, profile: StoredProfile, day: string): PaidAs {
  const { account, routing } = openPayNumbers(call, profile.person)
  return { ...knownAs(call, profile, day), account: account ? call.seal(account) : profile.account, routing }
}

export function knownAs(
  call: ReadCall,
  profile: StoredProfile,
  day: string,
): Omit<PaidAs, 'account' | 'routing'> {
  const person = everyone(call).byId.get(profile.person)
  const { bank, account: accountShown } = shownNumbers(call)(profile)
  const designation = profile.designation || (person && positionOn(person, day).jobTitle) || ''
  return { designation, bank, accountShown }
}

export function shownPaidAs(
  call: ReadCall,
  { account, accountShown, ...paid }: PaidAs,
  numbers: 'hidden' | 'whole',
) {
  if (numbers === 'hidden' || !account) return { ...paid, account: accountShown }
  const number = call.unseal(account)
  // months that were approved earlier keep wallets without their first 0
  return { ...paid, account: isWallet(paid.bank) ? walletNumber(number) : number }
}
