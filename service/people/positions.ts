import { isDeepStrictEqual } from 'node:util'
import { addDays, dayOfMoment, todayBd } from '../../model/dates'
import { hasStarted, type Person, type Position } from '../../model/people/person'
import type { PastChange, WritableRecords } from '../kernel/store/records'

type FormerPositions = NonNullable<Person['formerPositions']>

/** Whoever changes somebody's department, title, team, type, role or work on leads changes it from today on. */
export function notePosition(before: Person, after: Person, now: Date): Person {
  const to = addDays(todayBd(now), -1)
  const former = after.formerPositions ?? []
  if (
    !hasStarted(before) ||
    to < firstDayOf(before) ||
    isDeepStrictEqual(positionOf(before), positionOf(after))
  )
    return after
  // changed twice on one day: what held until yesterday is noted, and may be what holds again
  const last = former.at(-1)
  if (last?.to !== to) return { ...after, formerPositions: [...former, { ...positionOf(before), to }] }
  const isBack = isDeepStrictEqual(positionOf(last), positionOf(after))
  return isBack ? { ...after, formerPositions: former.slice(0, -1) } : after
}

/** People of a company that is older than these notes begin with what their history tells. */
export function readFormerPositions(people: WritableRecords<Person>) {
  for (const person of people.find()) {
    const formerPositions = formerOf(person, people.past(person.id))
    if (formerPositions.length && !person.formerPositions) people.change(person.id, { formerPositions })
  }
}

function formerOf(person: Person, past: PastChange<Person>[]) {
  const former: FormerPositions = []
  let position = positionOf(person)
  for (const { at, changes } of past.toReversed()) {
    const before = { ...position }
    for (const key of KEYS) if (changes[key]?.[0] != null) Object.assign(before, { [key]: changes[key][0] })
    const to = addDays(dayOfMoment(at), -1)
    if (!isDeepStrictEqual(before, position) && to >= firstDayOf(person) && to !== former[0]?.to)
      former.unshift({ ...before, to })
    position = before
  }
  return former
}

/** Also of somebody who was taken on again: what they did before is judged as well. */
const firstDayOf = ({ formerStays, startDate }: Person) => formerStays[0]?.from ?? startDate

const KEYS = ['jobTitle', 'departmentIds', 'function', 'team', 'employmentType', 'role', 'leads'] as const

const positionOf = ({
  jobTitle,
  departmentIds,
  function: work,
  team,
  employmentType,
  role,
  leads,
}: Position): Position => ({
  jobTitle,
  departmentIds,
  function: work,
  team,
  employmentType,
  role,
  leads,
})
