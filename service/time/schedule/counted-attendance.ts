import { addDays } from '../../../model/dates'
import type { DayAttendance } from '../../../model/time/schedule'
import type { ReadCall } from '../../kernel/call'
import { periodCounter } from '../hours/period-counts'
import { timeSettings } from '../settings'
import type { SeenPerson } from './visible-staff'

/**
 * Who came late or not at all on each of these days, from what is kept of those that are over: to judge a week of thousands
 * anew takes a second.
 */
export function countedAttendance(call: ReadCall, dates: string[], people: SeenPerson[]) {
  const { attendanceOn } = timeSettings(call)
  const [from = '', to = from] = [dates[0], dates.at(-1)]
  const inFull = people.flatMap(({ person, isPeer }) => (isPeer ? [] : person.id))
  const count = periodCounter(call, { from, to, since: addDays(to, 1) }, attendanceOn ? inFull : [])
  const places = new Map(dates.map((day, place) => [day, place]))
  return (person: SeenPerson['person']) => {
    const attended: (DayAttendance | undefined)[] = []
    if (attendanceOn) for (const { day, att } of count(person).days) attended[places.get(day) as number] = att
    return attended
  }
}
