import { addDays } from '../../../model/dates'
import { hasStarted, isOnStaff } from '../../../model/people/person'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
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
  const newest = new Set(recent.flatMap(one => (one.startDate > addDays(work.today, -LONGEST) ? one.id : [])))
  return {
    known: [
      ...people.map(({ id, name, probationEnd = '' }) => ({ id, name, end: probationEnd })),
      ...longer.map(({ personId, name, day }) => ({ id: personId, name, end: day })),
    ]
      .filter(({ end }) => end >= work.today)
      .sort((one, other) => one.end.localeCompare(other.end)),
    /** began lately, and nobody entered until when they are */
    unknown: people.filter(({ id, probationEnd }) => !probationEnd && newest.has(id)),
  }
}

/** In days: by law nobody's is longer than six months from the start. */
const LONGEST = 182

/** An end that nobody entered is no sign that somebody is past it. */
export const probationNotEntered = (work: Work, people: { id: string; name: string }[]) =>
  people.length
    ? [
        `No end of probation is entered for ${plural(people.length, 'person who', 'people who')} started in the last six months. It is entered on their profile:`,
        ...pointsOf(people, ({ id, name }) => work.person(id, name), work.link('People', 'people.directory')),
      ]
    : []

const MOST_LOOKED_UP = 60
