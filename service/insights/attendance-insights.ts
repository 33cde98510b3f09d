import { addDays, parseIsoDate, WEEKDAY_NAMES, weekStart } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { percentOf, sumOf } from '../../model/numbers'
import { type Person, teamOf } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { everyone } from '../people'
import { type CountedDay, dayCounter, recordsAttendance } from '../time'

type Someone = Readonly<Rec<Person>>

const LONGEST = 92
const USUAL = 30

/** How people came in over some days: by default the last 30, at most three months. */
export function attendanceInsights(
  call: ReadCall,
  people: Someone[],
  { today, asked }: { today: string; asked?: { from: string; to: string } | undefined },
): PeopleInsights['attendance'] {
  if (!recordsAttendance(call)) return undefined
  const to = asked && asked.to < today ? asked.to : today
  const earliest = addDays(to, 1 - LONGEST)
  const from = !asked ? addDays(today, 1 - USUAL) : asked.from > earliest ? asked.from : earliest
  const { nameOf } = everyone(call)
  const count = dayCounter(call, from, to)
  const counted = people.map(person => ({ person, days: count(person).days }))
  const days = counted.flatMap(({ days: own }) => own)
  return {
    chosen: Boolean(asked),
    rates: ratesOf(days),
    daily: [...groupBy(days, ({ day }) => day)]
      .sort(([one], [other]) => one.localeCompare(other))
      .map(([day, ofDay]) => ({ day, ...statusesOf(ofDay) })),
    lateHeat: lateHeat(days),
    people: counted
      .map(({ person, days: own }) => {
        const { absent, late } = statusesOf(own)
        return { personId: person.id, name: nameOf(person.id), team: teamOf(person), absent, late }
      })
      .filter(({ absent, late }) => absent + late > 0)
      .sort((one, other) => other.absent - one.absent || other.late - one.late),
  }
}

function ratesOf(days: CountedDay[]) {
  const attended = sumOf(days, day => day.attended)
  const due = attended + sumOf(days, day => day.absent)
  const came = days.filter(cameOnClock)
  const onTime = came.filter(({ lateMin }) => !lateMin).length
  return {
    attendance: due ? percentOf(attended, due) : null,
    onTime: came.length ? percentOf(onTime, came.length) : null,
  }
}

const cameOnClock = ({ attendance, basis, status }: CountedDay) =>
  Boolean(attendance) && basis === 'clock' && ['present', 'late', 'half', 'half_leave'].includes(status)

function statusesOf(days: CountedDay[]) {
  const count = (...statuses: string[]) => days.filter(({ status }) => statuses.includes(status)).length
  return {
    present: count('present'),
    late: count('late'),
    half: count('half'),
    absent: count('absent'),
    leave: count('leave', 'half_leave'),
  }
}

/** Late arrivals by weekday and week, with their share of all arrivals. */
function lateHeat(days: CountedDay[]) {
  const came = days.filter(cameOnClock)
  const weeks = [...new Set(came.map(({ day }) => weekStart(day)))].sort()
  const weekdays = [...new Set(came.map(({ day }) => weekdayOf(day)))].sort(
    (one, other) => ((one + 1) % 7) - ((other + 1) % 7),
  )
  const cells = groupBy(came, ({ day }) => `${weekdayOf(day)}|${weekStart(day)}`)
  const perCell = <T>(amount: (arrivals: CountedDay[]) => T) =>
    weekdays.map(weekday => weeks.map(week => amount(cells.get(`${weekday}|${week}`) ?? [])))
  const lates = (arrivals: CountedDay[]) => arrivals.filter(({ lateMin }) => lateMin).length
  return {
    rows: weekdays.map(weekday => WEEKDAY_NAMES[weekday] ?? ''),
    cols: weeks,
    values: perCell(lates),
    rates: perCell(arrivals => (arrivals.length ? lates(arrivals) / arrivals.length : null)),
  }
}

const weekdayOf = (day: string) => parseIsoDate(day).getUTCDay()
