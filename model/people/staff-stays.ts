import { addDays } from '../dates'
import { hasStarted, type Person, type Positions, wasGuestOn } from './person'

interface Stay {
  from: string
  /** empty while it lasts */
  to: string
}

export const LONG_AGO = '1971-01-01'
const FOREVER = '9999-12-30'
const ALWAYS: Stay[] = [{ from: LONG_AGO, to: FOREVER }]

/**
 * The times for which somebody belonged to the staff, oldest first: whoever becomes a guest has left it. Without a first
 * day they have been here since the beginning.
 */
export function staffStays(person: Readonly<Person>, beginning: string): Stay[] {
  const { formerStays, startDate, lastDay, status } = person
  const leaves = status === 'Left' || status === 'Leaving'
  // whoever comes back has only their earlier stays until they join
  const latest = hasStarted(person) ? [{ from: startDate || beginning, to: leaves ? lastDay : '' }] : []
  return [...formerStays, ...latest].flatMap(stay =>
    spansAsStaff(person).flatMap(span => {
      const from = stay.from > span.from ? stay.from : span.from
      const to = stay.to && stay.to < span.to ? stay.to : span.to
      return from <= to ? { from, to: to === FOREVER ? '' : to } : []
    }),
  )
}

function spansAsStaff(person: Positions) {
  if (!person.formerPositions?.length) return wasGuestOn(person, FOREVER) ? [] : ALWAYS
  const spans: Stay[] = []
  let before = ''
  for (const { to } of [...(person.formerPositions ?? []), { to: FOREVER }]) {
    const last = spans.at(-1)
    const isGuest = wasGuestOn(person, to)
    if (!isGuest && last && last.to === before) last.to = to
    else if (!isGuest) spans.push({ from: before ? addDays(before, 1) : LONG_AGO, to })
    before = to
  }
  return spans
}
