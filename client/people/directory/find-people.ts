import { codeAndTitle } from '../../../model/grades/levels'
import type { ListedGrade } from '../../../model/grades/person-grade'
import { hasStarted } from '../../../model/people/person'
import type { DirectoryPerson } from '../../../model/people/profile'
import { listed, normText, plural, withFullStop } from '../../../model/words'

export interface DirectoryFilters {
  search: string
  function: string
  department: string
  /** a level's code */
  grade: string
  status: string
}

/** How many work here: who is still joining, has left or looks in as a guest is on the list, but not counted. */
export function whoWorksHere(people: DirectoryPerson[], company: string) {
  const here = people.filter(person => hasStarted(person) && !hasLeft(person) && !person.isGuest).length
  return withFullStop(`${here ? plural(here, 'person', 'people') : 'Everyone'} at ${company}`)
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
      (!filters.grade || person.grade?.level === filters.grade) &&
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

/** Whoever sees only their own grade has nothing to compare. */
export const showsGrades = (people: DirectoryPerson[]) => people.some(({ grade, you }) => grade && !you)

/** The levels that people are on, track by track, the most senior first. */
export function gradeChoices(people: DirectoryPerson[]) {
  if (!showsGrades(people)) return []
  const choices = choicesOf(people, ({ grade }) => (grade ? [grade.level] : []))
  const gradeOf = new Map(people.flatMap(({ grade }) => (grade ? [[grade.level, grade] as const] : [])))
  return choices
    .map(choice => ({ ...choice, grade: gradeOf.get(choice.id) as ListedGrade }))
    .sort((one, other) => compare(one.grade.track, other.grade.track) || other.grade.rank - one.grade.rank)
    .map(({ grade, ...choice }) => ({ ...choice, label: codeAndTitle(grade.level, grade.title) }))
}

export const departmentsOf = ({ department }: DirectoryPerson) => listed(department)

const searchedText = ({ name, preferredName, jobTitle, email = '', department, grade }: DirectoryPerson) =>
  [name, preferredName, jobTitle, email, department, grade?.level].join(' ').toLowerCase()

const hasLeft = ({ status }: DirectoryPerson) => status === 'Left'
// many times faster than comparing by locale anew for each pair
const { compare } = new Intl.Collator()
const byName = (one: DirectoryPerson, other: DirectoryPerson) => compare(one.name, other.name)
