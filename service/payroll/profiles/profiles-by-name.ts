import { compareNames } from '../../../model/names'
import { keptWhile } from '../../kernel/kept-while'
import { People } from '../../people'
import { allProfiles } from './all-profiles'
import { nameOnPay } from './paid-as'
import { Profiles } from './profile-records'

/** In the order in which lists show them, which each part of a long one follows. */
export const profilesByName = keptWhile([Profiles, People], call =>
  [...allProfiles(call).values()]
    .map(profile => ({ profile, name: nameOnPay(call, profile) }))
    .sort((one, other) => compareNames(one.name, other.name))
    .map(({ profile }) => profile),
)
