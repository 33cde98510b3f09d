import { addDays } from '../dates'
import { hasStarted, type Person, type Positions, wasGuestOn } from './person'

interface Stay {
  from: string
  /** empty while it lasts */
  to: string
}

export const LONG_AGO = '1971-01-01'
const FOREVER = '9999-12-30'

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
  const spans: Stay[] = []
  let from = LONG_AGO
  for (const { to } of [...(person.formerPositions ?? []), { to: FOREVER }]) {
    const last = spans.at(-1)
    const isGuest = wasGuestOn(person, to)
    if (!isGuest && last && addDays(last.to, 1) === from) last.to = to
    else if (!isGuest) spans.push({ from, to })
    from = addDays(to, 1)
  }
  return spans
}
