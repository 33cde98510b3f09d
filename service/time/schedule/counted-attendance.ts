import { addDays } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { periodCounter } from '../hours/period-counts'
import { timeSettings } from '../settings'
import type { SeenPerson } from './visible-staff'

/** Who came late or not at all, from what is kept of days that are over: to judge a week of thousands anew takes a second. */
export function countedAttendance(
  call: ReadCall,
  { from, to }: { from: string; to: string },
  people: SeenPerson[],
) {
  const { attendanceOn } = timeSettings(call)
  const inFull = people.flatMap(({ person, isPeer }) => (isPeer ? [] : person.id))
  const count = periodCounter(call, { from, to, since: addDays(to, 1) }, attendanceOn ? inFull : [])
  return (person: SeenPerson['person']) =>
    attendanceOn ? new Map(count(person).days.map(({ day, att }) => [day, att])) : undefined
}
