import { addDays, daysBetween, monthStart, WEEKDAY_NAMES, weekdayOf, weekStart } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { percentOf, sumOf } from '../../model/numbers'
import { type Person, teamOf } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { everyone } from '../people'
import { type CountedDay, cameOnClock, dayCounter, deductCounter, latesIn, recordsAttendance } from '../time'

type Someone = Readonly<Rec<Person>>

const LONGEST = 92
const USUAL = 30

/** How people came in over the days asked for, if they are three months at most: those who were here when they ended. */
export function attendanceInsights(
  call: ReadCall,
  peopleOn: (day: string) => Someone[],
  { today, asked }: { today: string; asked?: { from: string; to: string } | undefined },
): PeopleInsights['attendance'] {
  if (!recordsAttendance(call)) return undefined
  const chosen = asked && daysBetween(asked.from, asked.to) < LONGEST ? asked : undefined
  const { from, to } = chosen ?? { from: addDays(today, 1 - USUAL), to: today }
  // the month as its sheet shows it
  const since = chosen?.from ?? monthStart(today)
  const { nameOf } = everyone(call)
  const count = dayCounter(call, from < since ? from : since, to)
  const toDeduct = deductCounter(call)
  const counted = peopleOn(to < today ? to : today).map(person => {
    const { days, weeks } = count(person)
    return {
      person,
      days: days.filter(({ day }) => day >= from),
      recent: {
        days: days.filter(({ day }) => day >= since),
        weeks: weeks.filter(({ end }) => end >= since),
      },
    }
  })
  const days = counted.flatMap(({ days: own }) => own.filter(({ counts }) => counts))
  return {
    chosen: Boolean(chosen),
    rates: ratesOf(days),
    daily: [...groupBy(days, ({ day }) => day)]
      .sort(([one], [other]) => one.localeCompare(other))
      .map(([day, ofDay]) => ({ day, ...statusesOf(ofDay) })),
    lateHeat: lateHeat(days),
    people: counted
      .map(({ person, recent }) => {
        const { absent } = statusesOf(recent.days)
        const [late, deduct] = [latesIn(recent.days), toDeduct(recent)]
        return { personId: person.id, name: nameOf(person.id), team: teamOf(person), absent, late, deduct }
      })
      .filter(({ absent, late }) => absent + late > 0)
      .sort((one, other) => other.absent - one.absent || other.late - one.late),
    overtimeByTeam: [...groupBy(counted, ({ person }) => teamOf(person))]
      .map(([team, own]) => {
        const minutes = sumOf(own.flatMap(({ recent }) => recent.days.map(day => day.overtimeMin)))
        return { team, hours: Math.round(minutes / 6) / 10 }
      })
      .filter(({ hours }) => hours > 0)
      .sort((one, other) => other.hours - one.hours),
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
