import type { ReadCall } from '../../kernel/call'
import { asItStood } from '../../kernel/store/as-it-stood'
import type { Rec } from '../../kernel/store/kind'
import { Profiles, type StoredProfile } from './profile-records'

/** With the pay of a moment, where somebody set other pay by hand since. */
export function paidAt(call: ReadCall, profile: Rec<StoredProfile>, moment: string): Rec<StoredProfile> {
  if (profile.paySince <= moment) return profile
  const since = call
    .records(Profiles)
    .past(profile.id)
    .filter(({ at }) => at > moment)
  const { amounts, paySince } = asItStood(profile, since, '')
  return { ...profile, amounts, paySince }
}
