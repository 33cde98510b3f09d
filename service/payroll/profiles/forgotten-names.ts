import { isOnStaff } from '../../../model/people/person'
import { keptWhile } from '../../kernel/kept-while'
import { everyone, People } from '../../people'
import { allProfiles } from './all-profiles'
import { Profiles } from './profile-records'

/** By person: as what those are paid who deleted their account and work on. */
export const forgottenNames = keptWhile([Profiles, People], call => {
  const { byId } = everyone(call)
  return new Map(
    [...allProfiles(call).values()].flatMap(({ person, name }) => {
      const colleague = byId.get(person)
      return colleague?.isForgotten && isOnStaff(colleague) ? [[person, name] as const] : []
    }),
  )
})
