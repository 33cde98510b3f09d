import { joinNames } from '../../../model/names'
import { hasStarted } from '../../../model/people/person'
import type { DirectoryPerson } from '../../../model/people/profile'
import { normText, plural } from '../../../model/words'

export interface DirectoryFilters {
  search: string
  function: string
  department: string
  status: string
}

/** "41 people at Padma, plus 2 joining and 3 who left." */
export function whoIsListed(people: DirectoryPerson[], company: string) {
  if (!people.length) return `Everyone at ${company}.`
  const left = people.filter(hasLeft).length
  const joining = people.filter(person => !hasStarted(person)).length
  const others = [joining ? `${joining} joining` : '', left ? `${left} who left` : ''].filter(Boolean)
  const here = plural(people.length - left - joining, 'person', 'people')
  return `${here} at ${company}${others.length ? `, plus ${joinNames(others)}` : ''}.`
}

/** Whoever left comes last. */
export const inOrder = (people: DirectoryPerson[]) =>
  people.toSorted((one, other) => Number(hasLeft(one)) - Number(hasLeft(other)) || byName(one, other))

export function findPeople(people: DirectoryPerson[], filters: DirectoryFilters) {
  const search = normText(filters.search)
  return people.filter(
    person =>
      (!filters.function || person.function === filters.function) &&
      (!filters.department || departmentsOf(person).includes(filters.department)) &&
      (!filters.status || person.status === filters.status) &&
      searchedText(person).includes(search),
  )
}

/** What people can be filtered by, with how many there are of each; nothing where there is no choice. */
export function choicesOf(people: DirectoryPerson[], valuesOf: (person: DirectoryPerson) => string[]) {
  const counts = new Map<string, number>()
  for (const value of people.flatMap(person => [...new Set(valuesOf(person))]))
    if (value) counts.set(value, (counts.get(value) ?? 0) + 1)
  if (counts.size < 2) return []
  return [...counts]
    .map(([id, n]) => ({ id, label: id === 'Submitted' ? 'Waiting for approval' : id, n }))
    .sort((one, other) => compare(one.id, other.id))
}

export const departmentsOf = ({ department }: DirectoryPerson) =>
  department
    .split(',')
    .map(name => name.trim())
    .filter(Boolean)

const searchedText = ({ name, preferredName, jobTitle, email = '', department }: DirectoryPerson) =>
  [name, preferredName, jobTitle, email, department].join(' ').toLowerCase()

const hasLeft = ({ status }: DirectoryPerson) => status === 'Left'
// many times faster than comparing by locale anew for each pair
const { compare } = new Intl.Collator()
const byName = (one: DirectoryPerson, other: DirectoryPerson) => compare(one.name, other.name)
