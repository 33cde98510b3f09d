/*
 * Puts the role lists together and answers a reader with the whole library: roles, families,
 * essentials and a few suggestions. Only the suggestions depend on the call, as they are counted
 * afresh from the job titles of the people here; the rest is constant. addRole looks roles up in
 * the same combined list, so what is shown can also be added.
 */
import type { RoleLibrary } from '../../../model/journeys/role-library'
import { ROLE_FAMILIES } from '../../../model/journeys/vocabulary'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { isTitled } from '../plans/role-for'
import { essentials } from './essentials'
import { factoryRoles } from './factory-roles'
import { officeRoles } from './office-roles'
import { salesRoles } from './sales-roles'

/**
 * The order matters twice: a lookup by id takes the first match, and roles with equally many
 * people are suggested in this order.
 */
export const LIBRARY_ROLES = [...salesRoles, ...factoryRoles, ...officeRoles]

const MOST_SUGGESTED = 4

export const roleLibrary = (call: ReadCall): RoleLibrary => ({
  roles: LIBRARY_ROLES,
  families: Object.entries(ROLE_FAMILIES).map(([id, family]) => ({ id, ...family })),
  suggested: suggestedFor(call),
  essentials,
})

/** What people do here tells the trade better than any answer: the roles that most of them have. */
function suggestedFor(call: ReadCall) {
  // Titles that several people share stay in the list once for each of them, so the counts below
  // are of people and not of different titles.
  const titles = everyone(call).list.map(({ jobTitle }) => jobTitle)
  // Each role goes through all titles, so one person can count for several roles. Counts of 0, 3,
  // 7, 3, 1 and 5 become 7, 5, 3, 3: the role without people drops out, equal ones keep their
  // library order because the sort is stable, and the fifth is cut off. Without any match the
  // result is empty.
  return LIBRARY_ROLES.map(role => ({
    id: role.id,
    people: titles.filter(title => isTitled(role, title)).length,
  }))
    .filter(({ people }) => people > 0)
    .sort((one, other) => other.people - one.people)
    .slice(0, MOST_SUGGESTED)
    .map(({ id }) => id)
}
