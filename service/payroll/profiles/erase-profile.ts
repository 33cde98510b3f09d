import type { ChangeCall } from '../../kernel/call'
import { Lines } from '../months/month-records'
import { Profiles } from './profile-records'

/** Who is erased never started. Where they were paid all the same, that stays, and so does a profile without a name. */
export function eraseProfile(call: ChangeCall, person: string) {
  const profiles = call.records(Profiles)
  const profile = profiles.first({ person })
  if (!profile) return
  const wasPaid = call.records(Lines).first({ profile: profile.id })
  if (wasPaid) profiles.save({ ...profile, ...NOBODY })
  else profiles.erase(profile.id)
}

const NOBODY = {
  ...{ name: 'Erased', tin: null, tinShown: '', email: '', bank: '', account: null, accountShown: '' },
  status: 'Left',
} as const
