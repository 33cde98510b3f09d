import { groupBy } from '../../../model/group-by'
import { keptWhile } from '../../kernel/kept-while'
import { allProfiles } from './all-profiles'
import { Profiles } from './profile-records'

/** The payroll numbers of a colleague whose pay counts as theirs: their own first, then those under which they were typed in. */
export const paidUnder = keptWhile([Profiles], call => {
  const all = [...allProfiles(call).values()]
  const typed = groupBy(
    all.filter(({ sameAs }) => sameAs),
    ({ sameAs = '' }) => sameAs,
  )
  const own = typed.size ? all.filter(({ person }) => typed.has(person)) : []
  const ids = new Map(
    own.map(({ id, person }) => [id, [id, ...(typed.get(person) ?? []).map(one => one.id)]]),
  )
  return (profile: string) => ids.get(profile) ?? [profile]
})
