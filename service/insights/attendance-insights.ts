import { addDays, daysBetween, monthStart, WEEKDAY_NAMES, weekdayOf, weekStart } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { InsightsQuestion } from '../../model/insights/methods'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { percentOf, sumOf } from '../../model/numbers'
import { type Person, teamOf } from '../../model/people/person'
import type { DayStatus } from '../../model/time/judged-day'
import type { ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { everyone } from '../people'
import { type DayCount, periodCounter, recordsAttendance } from '../time'

type Someone = Readonly<Rec<Person>>

/** Three whole months, and the half of the running one that isn't one of them yet */
const LONGEST = 107
const USUAL = 30

/** How people came in over the days asked for, if they are three months at most: those who were here when they ended. */
export function attendanceInsights(
  call: ReadCall,
  peopleOn: (day: string) => Someone[],
  {
    today,
    asked,
    brief,
  }: { today: string; asked: InsightsQuestion['att']; brief: InsightsQuestion['brief'] },
): PeopleInsights['attendance'] {
  if (!recordsAttendance(call)) return undefined
  const chosen = asked && daysBetween(asked.from, asked.to) < LONGEST ? asked : undefined
  const { from, to } = chosen ?? { from: addDays(today, 1 - USUAL), to: today }
  // the month as its sheet shows it
  const since = chosen?.from ?? monthStart(today)
  const { nameOf } = everyone(call)
  const people = peopleOn(to < today ? to : today)
  const count = periodCounter(
    call,
    { from, since, to },
    people.map(({ id }) => id),
  )
  const counted = people.map(person => {
    const { over, now, overtimeMin, absent, lates, deduct } = count(person)
    const late = lates.length
    const team = teamOf(person)
    const row = { personId: person.id, name: nameOf(person.id), team, absent, late, deduct }
    return { team, over, now, overtimeMin, row }
  })
  const tallies = new Map(
    talliesOver(
      counted.map(({ over }) => over),
      from,
    ),
  )
  for (const { now } of counted) for (const day of now) if (day.counts) addTo(tallies, day, 1)
  const daily = [...tallies].sort(([one], [other]) => one.localeCompare(other))
  return {
    chosen: Boolean(chosen),
    rates: ratesOf([...tallies.values()]),
    daily: daily.map(([day, { present, late, half, absent, leave }]) => ({
      day,
      present,
      late,
      half,
      absent,
      leave,
    })),
    lateHeat: lateHeat(tallies),
    people: counted
      .map(({ row }) => row)
      .filter(({ absent, late }) => !brief && absent + late > 0)
      .sort((one, other) => other.absent - one.absent || other.late - one.late),
    overtimeByTeam: [...groupBy(counted, ({ team }) => team)]
      .map(([team, own]) => {
        const minutes = sumOf(own, ({ overtimeMin }) => overtimeMin)
        return { team, hours: Math.round(minutes / 6) / 10 }
      })
      .filter(({ hours }) => hours > 0)
      .sort((one, other) => other.hours - one.hours),
  }
}

/** What a day came to for everybody who is counted. */
interface DayTally {
  /** people by how their day went */
  present: number
  late: number
  half: number
  absent: number
  leave: number
  /** parts of working days */
  attended: number
  missed: number
  /** those who came for a set start, and how many of them after it */
  came: number
  cameLate: number
}

const TALLIED: { [Status in DayStatus]?: 'present' | 'late' | 'half' | 'absent' | 'leave' } = {
  present: 'present',
  late: 'late',
  half: 'half',
  absent: 'absent',
  leave: 'leave',
  half_leave: 'leave',
}

/** Days that are over are added up anew only once somebody's have changed: for thousands that takes as long as to count today. */
function talliesOver(lists: DayCount[][], from: string) {
  const [first = []] = lists
  const last = lastTallied.get(first)
  const isSame =
    last?.from === from &&
    last.lists.length === lists.length &&
    last.lists.every((list, place) => list === lists[place])
  if (isSame) return last.tallies
  // thousands of people share one day that went alike: it is added up once
  const alike = new Map<DayCount, { people: number }>()
  for (const day of lists.flat()) {
    const same = alike.get(day)
    if (same) same.people++
    else alike.set(day, { people: 1 })
  }
  const tallies = new Map<string, DayTally>()
  for (const [day, { people }] of alike) if (day.counts && day.day >= from) addTo(tallies, day, people)
  lastTallied.set(first, { from, lists, tallies })
  return tallies
}

const lastTallied = new WeakMap<
  DayCount[],
  { from: string; lists: DayCount[][]; tallies: Map<string, DayTally> }
>()

function addTo(tallies: Map<string, DayTally>, day: DayCount, people: number) {
  const tally = tallies.get(day.day) ?? { ...NOBODY }
  tallies.set(day.day, tally)
  const status = TALLIED[day.status]
  if (status) tally[status] += people
  tally.attended += day.attended * people
  tally.missed += day.absent * people
  if (day.came) tally.came += people
  if (day.cameLate) tally.cameLate += people
}

const NOBODY: DayTally = {
  present: 0,
  late: 0,
  half: 0,
  absent: 0,
  leave: 0,
  attended: 0,
  missed: 0,
  came: 0,
  cameLate: 0,
}

function ratesOf(tallies: DayTally[]) {
  const attended = sumOf(tallies, tally => tally.attended)
  const due = attended + sumOf(tallies, tally => tally.missed)
  const came = sumOf(tallies, tally => tally.came)
  return {
    attendance: shareOf(attended, due),
    onTime: shareOf(came - sumOf(tallies, tally => tally.cameLate), came),
  }
}

/** Where somebody was missing, it isn't all of them. */
const shareOf = (part: number, whole: number) =>
  whole ? Math.min(percentOf(part, whole), part < whole ? 99 : 100) : null

/** Late arrivals by weekday and week, with their share of all arrivals. */
function lateHeat(tallies: Map<string, DayTally>) {
  const days = [...tallies].flatMap(([day, { came }]) => (came ? day : []))
  const weeks = [...new Set(days.map(day => weekStart(day)))].sort()
  const weekdays = [...new Set(days.map(weekdayOf))].sort((one, other) => ((one + 1) % 7) - ((other + 1) % 7))
  // a week begins on a Saturday here
  const perCell = <T>(amount: (tally: DayTally | undefined) => T) =>
    weekdays.map(weekday => weeks.map(week => amount(tallies.get(addDays(week, (weekday + 1) % 7)))))
  return {
    rows: weekdays.map(weekday => WEEKDAY_NAMES[weekday] ?? ''),
    cols: weeks,
    values: perCell(tally => tally?.cameLate ?? 0),
    rates: perCell(tally => (tally?.came ? tally.cameLate / tally.came : null)),
  }
}
