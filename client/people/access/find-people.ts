/*
 * Filters the people list and builds the choices for its department and role filters. Both sides
 * share the same keys, so a choice's value can be put straight into the filters.
 */
import { ROLE_LABELS } from '../../../model/access'
import type { AccessPerson } from '../../../model/people/access-page'
import { normText } from '../../../model/words'
import { BUILTIN_ROLES, builtinKey, roleKeyOf } from './roles'
import type { AccessBoard } from './use-access'

export interface AccessFilters {
  search: string
  /** a department's name */
  department: string
  /** a role's key */
  role: string
}

/**
 * An empty string means that the filter is off.
 */
export const NO_FILTERS: AccessFilters = { search: '', department: '', role: '' }
/**
 * Serves as both label and filter value: people without departments are treated as being in one of
 * this name.
 */
export const NO_DEPARTMENT = 'No department'

/**
 * All three tests must pass. Department names are compared exactly, while the search goes through
 * normText.
 */
export function findPeople(people: AccessPerson[], { search, department, role }: AccessFilters) {
  const wanted = normText(search)
  return people.filter(
    person =>
      (!role || roleKeyOf(person) === role) &&
      (!department || departmentsOf(person).includes(department)) &&
      normText([person.name, person.email, person.title, person.dept].join(' ')).includes(wanted),
  )
}

/** Every department to choose from, with everybody else's place at the end. */
export function departmentChoices({ people, departments }: AccessBoard) {
  // Sorting is done on the new array from map, so the board's own order stays as it is.
  const names = departments.map(({ name }) => name).sort((one, other) => one.localeCompare(other))
  return people.some(({ depts }) => !depts.length) ? [...names, NO_DEPARTMENT] : names
}

/**
 * Counts use roleKeyOf just as findPeople does, so each number matches what that choice alone
 * would list.
 */
export function roleChoices({ people, roles }: AccessBoard) {
  const count = (key: string) => people.filter(person => roleKeyOf(person) === key).length
  return [
    { id: '', label: 'Everyone', n: people.length },
    ...BUILTIN_ROLES.map(role => ({
      id: builtinKey(role),
      label: `${ROLE_LABELS[role]}s`,
      n: count(builtinKey(role)),
    })),
    ...roles.profiles.map(({ id, name }) => ({ id, label: name, n: count(id) })),
  ]
}

const departmentsOf = ({ depts }: AccessPerson) => (depts.length ? depts : [NO_DEPARTMENT])
