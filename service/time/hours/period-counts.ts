import { addDays, daysOf, earlierOf, todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { thisBuild } from '../../kernel/this-build'
import { everyone } from '../../people'
import { dayJudge } from '../attendance/judged-days'
import { costOf, daysShort, deductAdder, isCountedLate } from '../attendance/month-sheet'
import { companyCalendar } from '../calendar'
import { keptForEach, lastChange } from '../kept-for-each'
import { attendanceIn } from '../schedule/attendance-cells'
import { Settings } from '../settings'
import { type CountedDay, cameOnClock, dayCounter, isLate, singleDay } from './counted-days'
import { type DayCount, packWeek, SavedWeeks, savedWeeks, type WeekCount } from './week-counts'

/** Somebody may look at a quarter, others at the last weeks. */
const keptWeeks = keptForEach<WeekCount>({
  most: 30,
  saved: savedWeeks,
  isTouched: isAround,
  spanOf: start => ({ from: start, to: addDays(start, 13) }),
})

/** The days of the running week that are over, by today's date: who comes in today changes none of them. */
const keptThisWeek = keptForEach<WeekCount>({
  most: 1,
  isTouched: (today, day) => day < today,
  spanOf: today => ({ from: addDays(today, -7), to: addDays(today, 7) }),
})

/** Where the weekly day off has changed, a week may have had other days than seven. */
function isAround(start: string, day: string) {
  return start <= day && day < addDays(start, 14)
}

/** What is over of a period, by today's date and the period: who comes in today changes none of it either. */
const keptPast = keptForEach<PeriodCount>({
  most: 6,
  isTouched: (asked, day) => day < asked.slice(0, 10),
  spanOf(asked) {
    const [today = '', begins = '', , to = ''] = asked.split(' ')
    return { from: addDays(begins, -7), to: addDays(earlierOf(today, to), 7) }
  },
})

interface PeriodCount {
  /** the days that are over: the same list for as long as nothing in it changes */
  over: DayCount[]
  /** today, where it is counted */
  now: DayCount[]
  /** since the day from which these are asked */
  overtimeMin: number
  absent: number
  lates: DayCount[]
  /** in days' pay: what days cost by themselves, what their weeks were short of, and all of it */
  cost: number
  short: number
  deduct: number
  /** those of the weeks that were short, each with the day on which it ended */
  shortWeeks: Pick<WeekCount, 'end' | 'short'>[]
}

/**
 * Counts these people's days between `from` and `to`, and what those since `since` cost them. What is over is counted
 * once, and today anew each time.
 */
export function periodCounter(
  call: ReadCall,
  { from, since, to }: { from: string; since: string; to: string },
  people: string[],
) {
  const today = todayBd(call.now)
  const begins = from < since ? from : since
  const judgeToday = begins <= today && today <= to ? dayJudge(call, today, today) : undefined
  const countToday = singleDay(call)
  const toDeduct = deductAdder(call)
  // also what lates cost is among the settings
  const past = keptPast(call, `${today} ${begins} ${since} ${to} ${call.company.lastWrite(Settings)}`)
  const missing = people.filter(id => !past.has(id))
  const weeks = missing.length ? weeksOver(call, begins, to, missing) : []

  const withDays = (before: Omit<PeriodCount, 'over' | 'now'>, more: DayCount[]) => {
    const recent = more.filter(({ day }) => day >= since)
    // quicker than to spread them, which tells among thousands
    const lates = before.lates.concat(recent.filter(({ late }) => late))
    const cost = before.cost + sumOf(recent, day => day.cost)
    return {
      overtimeMin: before.overtimeMin + sumOf(recent, ({ overtimeMin }) => overtimeMin),
      absent: before.absent + recent.filter(({ status }) => status === 'absent').length,
      ...{ lates, cost, short: before.short, shortWeeks: before.shortWeeks },
      deduct: recent.some(day => day.late || day.cost)
        ? toDeduct({ lates, cost, short: before.short })
        : before.deduct,
    }
  }
  const countPast = (id: string) => {
    const own = weeks.flatMap(({ known, unsettled }) => known.get(id) ?? unsettled.get(id) ?? [])
    const days = own.flatMap(week => week.days).filter(({ day }) => begins <= day && day <= to)
    const shortWeeks = own.filter(({ end, short }) => short && since <= end && end <= to)
    const short = sumOf(shortWeeks, week => week.short)
    const before = { ...NOTHING, short, shortWeeks, deduct: toDeduct({ ...NOTHING, short }) }
    const counted = { over: days, now: [], ...withDays(before, days) }
    if (weeks.every(({ unsettled }) => !unsettled.has(id))) past.set(id, counted)
    return counted
  }
  return (person: Rec<Person>): PeriodCount => {
    const before = past.get(person.id) ?? countPast(person.id)
    const now = judgeToday ? countToday(today, judgeToday(person, today)).map(countOf) : []
    return now.length ? { over: before.over, now, ...withDays(before, now) } : before
  }
}

const NOTHING: Omit<PeriodCount, 'over' | 'now'> = {
  ...{ overtimeMin: 0, absent: 0, lates: [], cost: 0, short: 0, deduct: 0, shortWeeks: [] },
}

function weeksOver(call: ReadCall, from: string, to: string, people: string[]) {
  const yesterday = addDays(todayBd(call.now), -1)
  const { weekStart } = companyCalendar(call)
  const starts = new Set(daysOf(from, to < yesterday ? to : yesterday).map(weekStart))
  return [...starts].map(start => countWeek(call, start, people))
}

/** A week as it is to be saved, in parts; none where it was today and little has changed since. */
export function countedWeek(call: ReadCall, start: string) {
  const on = todayBd(call.now)
  const upTo = lastChange(call)
  const people = everyone(call).list.map(({ id }) => id)
  const known = keptWeeks(call, start)
  const missing = people.filter(id => !known.has(id)).length
  if (missing < FEW && call.records(SavedWeeks).count({ start, build: thisBuild(), on })) return []
  countWeek(call, start, people)
  return packWeek(known, { start, on, upTo })
}

const FEW = 200

/** A week of thousands is read at once, one week after the other. */
function countWeek(call: ReadCall, start: string, people: string[]) {
  const today = todayBd(call.now)
  const last = companyCalendar(call).weekOf(start).at(-1) ?? start
  const known = last < today ? keptWeeks(call, start) : keptThisWeek(call, today)
  const missing = people.filter(id => !known.has(id))
  const unsettled = new Map<string, WeekCount>()
  const count = dayCounter(call, start, last, {
    until: addDays(today, -1),
    ...(missing.length < MANY && { personId: { in: missing } }),
  })
  const shared = new Map<string, DayCount>()
  for (const id of missing) {
    // as they are on record: a week may go on after the day for which somebody asks
    const person = everyone(call).byId.get(id)
    if (!person) continue
    const { days, weeks } = count(person)
    const counts = days.every(isSettled) ? known : unsettled
    counts.set(id, {
      days: days.map(day => sharedCount(shared, day)),
      end: weeks[0]?.end ?? '',
      short: sumOf(weeks, daysShort),
    })
  }
  return { known, unsettled }
}

const MANY = 500

/** A night's shift ends on the next day, and whoever forgot to check out still may for some hours. */
const isSettled = ({ isOver, attendance, missedOut, wasPaused }: CountedDay) =>
  isOver && (!attendance || Boolean(attendance.out) || missedOut || wasPaused)

/** Most people's days are alike: thousands of them share one. */
function sharedCount(shared: Map<string, DayCount>, day: CountedDay) {
  const count = countOf(day)
  const key = Object.values(count).join()
  const same = shared.get(key) ?? count
  shared.set(key, same)
  return same
}

const countOf = (day: CountedDay): DayCount => ({
  day: day.day,
  counts: day.counts,
  status: day.status,
  att: attendanceIn(day),
  attended: day.attended,
  absent: day.absent,
  unpaidLeave: day.unpaidLeave,
  came: cameOnClock(day),
  cameLate: isLate(day),
  late: isCountedLate(day),
  cost: costOf(day),
  overtimeMin: day.overtimeMin,
})
