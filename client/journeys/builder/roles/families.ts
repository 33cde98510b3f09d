/*
 * Resolves a family id to a name and an icon, taking the library's entry before the built-in one,
 * so both work while no library is loaded.
 */
import type { RoleLibrary } from '../../../../model/journeys/role-library'
import { ROLE_FAMILIES } from '../../../../model/journeys/vocabulary'
import { roleIcon } from '../../role-icons'

const usual: Record<string, { t: string; icon: string }> = ROLE_FAMILIES

/** A family as the library calls it; without one, by its usual name. */
const familyOf = (library: RoleLibrary | undefined, family: string) =>
  library?.families.find(({ id }) => id === family) ?? usual[family]

/**
 * An id that neither source knows gets the name of the 'other' family.
 */
export const familyName = (library: RoleLibrary | undefined, family: string) =>
  familyOf(library, family)?.t ?? ROLE_FAMILIES.other.t

export const familyIcon = (library: RoleLibrary | undefined, family: string) =>
  roleIcon(familyOf(library, family)?.icon)
