import { addDays, todayBd } from '../../../model/dates'
import type { DayAttendance } from '../../../model/time/schedule'
import type { ReadCall } from '../../kernel/call'
import { dayJudge } from '../attendance/judged-days'
import { periodCounter } from '../hours/period-counts'
import { timeSettings } from '../settings'
import { attendanceIn } from './attendance-cells'
import type { SeenPerson } from './visible-staff'

/**
 * Who came late or not at all on each of these days, from what is kept of those that are over: to judge a week of thousands
 * anew takes a second.
 */
export function countedAttendance(call: ReadCall, dates: string[], people: SeenPerson[]) {
  if (!timeSettings(call).attendanceOn) return () => []
  const today = todayBd(call.now)
  const places = new Map(dates.map((day, place) => [day, place]))
  const over = dates.filter(day => day < today)
  const [from, to] = [over[0], over.at(-1)]
  const inFull = people.flatMap(({ person, isPeer }) => (isPeer ? [] : person.id))
  const count = from && to && periodCounter(call, { from, to, since: addDays(to, 1) }, inFull)
  const judge = places.has(today) && dayJudge(call, today, today)
  return (person: SeenPerson['person']) => {
    const attended: (DayAttendance | undefined)[] = []
    if (count) for (const { day, att } of count(person).over) attended[places.get(day) as number] = att
    if (judge) attended[places.get(today) as number] = attendanceIn(judge(person, today))
    return attended
  }
}
