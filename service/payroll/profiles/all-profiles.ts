import { type Earlier, keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { Profiles, type StoredProfile } from './profile-records'

/** Everybody who is or was paid, by payroll number; a salary sheet asks for each of them several times. */
export const allProfiles = keptWhile(
  [Profiles],
  (call, earlier?: Earlier<Map<string, Rec<StoredProfile>>>) => {
    const profiles = new Map(earlier?.found)
    const records = call.records(Profiles)
    const { written, removed } = earlier
      ? records.since(earlier.seq)
      : { written: records.find(), removed: [] }
    for (const profile of written) profiles.set(profile.id, profile)
    for (const id of removed) profiles.delete(id)
    return profiles
  },
)
