import { addDays } from '../../../model/dates'
import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { Work } from '../../kernel/skill'

/**
 * Only People admins see whose probation ends when, on each profile: looked up for whoever came in the last year. Of others, whose
 * was made longer, those whose ends soon are known.
 */
export async function allOnProbation(work: Work) {
  const since = addDays(work.today, -365)
  const recent = (await work.ask('people.dir')).filter(
    one => isOnStaff(one) && hasStarted(one) && !one.isGuest && one.startDate > since,
  )
  // with nobody to look at, nothing tells whether the asker would see it
  if (!recent.length || recent.length > MOST_LOOKED_UP) return undefined
  const people = await Promise.all(recent.map(({ id }) => work.ask('people.get', id)))
  if (people.some(({ probationEnd }) => probationEnd === undefined)) return undefined
  const { coming } = await work.ask('insights.people', { months: 1, brief: true, heads: true })
  const longer = coming.probation.filter(({ personId }) => !people.some(({ id }) => id === personId))
  return [
    ...people.map(({ id, name, probationEnd = '' }) => ({ id, name, end: probationEnd })),
    ...longer.map(({ personId, name, day }) => ({ id: personId, name, end: day })),
  ]
    .filter(({ end }) => end >= work.today)
    .sort((one, other) => one.end.localeCompare(other.end))
}

const MOST_LOOKED_UP = 60
