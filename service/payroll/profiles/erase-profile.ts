import type { ChangeCall } from '../../kernel/call'
import type { Field } from '../../kernel/store/kind'
import { Lines } from '../months/month-records'
import { nameOnPay } from './paid-as'
import { paidUnder } from './paid-under'
import { Profiles, type StoredProfile } from './profile-records'

/** Who is erased never started. Where they were paid all the same, that stays, and so does a profile without a name. */
export function eraseProfile(call: ChangeCall, person: string) {
  const profiles = call.records(Profiles)
  const profile = profiles.first({ person })
  if (!profile) return
  const wasPaid = call.records(Lines).first({ profile: profile.id })
  if (wasPaid) profiles.save({ ...profile, ...NOBODY })
  else profiles.erase(profile.id)
}

/** What was paid stays on record under the name it was paid to, also when People no longer knows it. */
export function keepNameOnPay(call: ChangeCall, person: string) {
  const profile = call.records(Profiles).first({ person })
  if (profile) changeForGood(call, profile.id, { name: nameOnPay(call, profile), email: '' }, ['email'])
}

/** For somebody who deleted their account, once nothing more is to be paid to them. */
export function erasePayNumbers(call: ChangeCall, person: string) {
  const profile = call.records(Profiles).first({ person })
  for (const id of profile ? paidUnder(call)(profile.id) : [])
    changeForGood(call, id, NO_NUMBERS, Object.keys(NO_NUMBERS) as Field<StoredProfile>[])
}

function changeForGood(
  call: ChangeCall,
  id: string,
  change: Partial<StoredProfile>,
  gone: Field<StoredProfile>[],
) {
  const profiles = call.records(Profiles)
  profiles.change(id, change)
  profiles.forgetPast(id, gone)
}

const NO_NUMBERS = { tin: null, tinShown: '', email: '', bank: '', account: null, accountShown: '' }
const NOBODY = { ...NO_NUMBERS, name: 'Erased', status: 'Left' } as const
