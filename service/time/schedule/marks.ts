import { sameDayIn } from '../../../model/dates'
import type { Person } from '../../../model/people/person'
import { remembered } from '../../../model/remembered'
import type { MarkKind, ScheduleMark } from '../../../model/time/schedule'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import type { SeenPerson } from './visible-staff'

/** Day and month that somebody chose to share: the id is the person's. */
export const SharedBirthdays = kind<{ day: string }>('shared_birthday', {
  area: 'time',
  personal: ['day'],
  about: 'id',
})

interface Mark {
  k: MarkKind
  n?: number
}

/** What there is to celebrate on a day; that a colleague leaves is theirs to tell. */
export function markFinder(call: ReadCall) {
  const birthdays = new Map(
    call
      .records(SharedBirthdays)
      .find()
      .map(({ id, day }) => [id, day]),
  )
  // of thousands, many began on the same day
  const ofStart = remembered((day: string) => remembered((startDate: string) => startMark(startDate, day)))
  return (
    { id, startDate, lastDay }: Readonly<Person & { id: string }>,
    day: string,
    isPeer: boolean,
  ): Mark[] => {
    const birthday = birthdays.get(id)
    const hasBirthday = birthday && sameDayIn(day.slice(0, 4), birthday) === day
    const began = ofStart(day)(startDate)
    const leaves = lastDay === day && !isPeer
    if (!hasBirthday && !leaves) return began
    return [...(hasBirthday ? [BIRTHDAY] : []), ...began, ...(leaves ? [LAST_DAY] : [])]
  }
}

const BIRTHDAY: Mark = { k: 'bday' }
const LAST_DAY: Mark = { k: 'last' }

function startMark(startDate: string, day: string): Mark[] {
  if (!startDate) return []
  if (startDate === day) return [{ k: 'first' }]
  const year = day.slice(0, 4)
  const years = Number(year) - Number(startDate.slice(0, 4))
  return years > 0 && sameDayIn(year, startDate) === day ? [{ k: 'anniv', n: years }] : []
}

/** The same for all rows of a schedule. */
export function marksOf(call: ReadCall, shown: SeenPerson[], dates: string[]) {
  const marksOn = markFinder(call)
  const marks: ScheduleMark[] = []
  for (const [r, { person, isPeer }] of shown.entries())
    for (const d of dates) for (const mark of marksOn(person, d, isPeer)) marks.push({ r, d, ...mark })
  return marks
}
