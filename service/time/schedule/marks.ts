import { sameDayIn } from '../../../model/dates'
import type { Person } from '../../../model/people/person'
import type { MarkKind } from '../../../model/time/schedule'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'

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
  return (
    { id, startDate, lastDay }: Readonly<Person & { id: string }>,
    day: string,
    isPeer: boolean,
  ): Mark[] => {
    const marks: Mark[] = []
    const year = day.slice(0, 4)
    const birthday = birthdays.get(id)
    if (birthday && sameDayIn(year, birthday) === day) marks.push({ k: 'bday' })
    if (startDate === day) marks.push({ k: 'first' })
    const years = Number(year) - Number(startDate.slice(0, 4))
    if (startDate && years > 0 && sameDayIn(year, startDate) === day) marks.push({ k: 'anniv', n: years })
    if (lastDay === day && !isPeer) marks.push({ k: 'last' })
    return marks
  }
}
