import type { ReadCall } from '../../kernel/call'
import { lockedFile, openPayNumbers, payNumbers } from '../../people'
import type { StoredProfile } from './profile-records'

type Numbered = Pick<StoredProfile, 'person' | 'tin' | 'tinShown' | 'bank' | 'account' | 'accountShown'>

/** Masked. What People knows of a colleague nobody types a second time, and they are paid where they say there. */
export function shownNumbers(call: ReadCall) {
  const known = payNumbers(call)
  return ({ person, tinShown, bank, accountShown }: Numbered) => {
    const theirs = known.get(person)
    const paidTo = theirs?.account ? theirs : { bank, account: accountShown }
    return { tin: theirs?.tin || tinShown, bank: paidTo.bank, account: paidTo.account }
  }
}

/** The same in full: whoever asks for them notes who sees them. */
export function wholeNumbers(
  call: ReadCall,
  { person, tin, account }: Pick<StoredProfile, 'person' | 'tin' | 'account'>,
) {
  const theirs = openPayNumbers(call, person)
  return {
    tin: theirs.tin || (tin ? call.unseal(tin) : ''),
    account: theirs.account || (account ? call.unseal(account) : ''),
  }
}

/** As a month's line keeps it: still sealed. */
export const sealedTin = (call: ReadCall, profile: Numbered) => ({
  tin: lockedFile(call, profile.person).tin ?? profile.tin,
  tinShown: shownNumbers(call)(profile).tin,
})
