import { createContext, useContext } from 'react'
import type { PayoutChange } from '../../../model/people/payout'
import type { PersonProfile } from '../../../model/people/profile'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { usePeople } from '../use-people'

interface ProfileData {
  profile: PersonProfile
  /** the changes of where they are paid that are under way */
  payouts: PayoutChange[]
}

export function useProfileData(id: string) {
  const { data, setData, ...loaded } = useLoaded(() => loadProfile(id), [], { seenAs: `people.person.${id}` })
  return {
    ...loaded,
    data,
    show: (news: Partial<ProfileData>) => setData(known => known && { ...known, ...news }),
  }
}

async function loadProfile(id: string): Promise<ProfileData> {
  const profile = await rpc('people.get', id)
  const seesPay = profile.scope === 'all' || profile.scope === 'self'
  return { profile, payouts: seesPay ? payoutsOf(profile.id, await rpc('people.payouts')) : [] }
}

export const payoutsOf = (person: string, changes: PayoutChange[]) =>
  changes.filter(({ pid }) => pid === person)

interface ProfileStore extends ProfileData {
  show(news: Partial<ProfileData>): void
  reload(): Promise<void>
}

export const ProfileContext = createContext<ProfileStore | undefined>(undefined)

/** The open profile, and what the person who looks at it may see and do. */
export function useProfile() {
  const store = useContext(ProfileContext)
  if (!store) throw new Error('This belongs on a profile')
  const { boot } = usePeople()
  const { id, scope } = store.profile
  const seesAll = scope === 'all'
  return {
    ...store,
    seesAll,
    isOwn: id === boot.me?.id,
    /** every field, be it as somebody who sees all or as the person */
    seesEverything: seesAll || scope === 'self',
  }
}
