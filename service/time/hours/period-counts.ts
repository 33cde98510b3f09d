import { addDays, todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { Person } from '../../../model/people/person'
import type { DayStatus } from '../../../model/time/judged-day'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { dayJudge } from '../attendance/judged-days'
import { costOf, daysShort, deductAdder, isCountedLate } from '../attendance/month-sheet'
import { keptForEach } from '../kept-for-each'
import { type CountedDay, cameOnClock, dayCounter, isLate, singleDay } from './counted-days'

/** What one of somebody's days adds to the figures of many people. */
export interface DayCount {
  day: string
  counts: boolean
  status: DayStatus
  attended: number
  absent: number
  /** came for a set start, and after it */
  came: boolean
  cameLate: boolean
  /** for pay: a late, and the days' pay that it cost by itself */
  late: boolean
  cost: number
}

interface PeriodCount {
  days: DayCount[]
  /** since the day from which pay is counted */
  overtimeMin: number
  short: number
}

const keptCounts = keptForEach<PeriodCount>()

/**
 * Counts the days of thousands between `from` and `to`, and what those since `since` cost them. Days that are over are
 * counted once, and today's anew each time.
 */
export function periodCounter(
  call: ReadCall,
  { from, since, to }: { from: string; since: string; to: string },
) {
  const today = todayBd(call.now)
  const begins = from < since ? from : since
  const known = keptCounts(call, [begins, since, to, today].join())
  const countPast = dayCounter(call, begins, to, { until: addDays(today, -1) })
  const judgeToday = begins <= today && today <= to ? dayJudge(call, today, today) : undefined
  const countToday = singleDay(call)
  const toDeduct = deductAdder(call)
  const shared = new Map<string, DayCount>()

  const pastOf = (person: Rec<Person>) => {
    const found = known.get(person.id)
    if (found) return found
    const { days, weeks } = countPast(person)
    const count = {
      days: days.map(day => sharedCount(shared, day)),
      overtimeMin: sumOf(days, ({ day, overtimeMin }) => (day >= since ? overtimeMin : 0)),
      short: sumOf(
        weeks.filter(({ end }) => end >= since),
        daysShort,
      ),
    }
    if ([...days, ...weeks.flatMap(week => week.days)].every(isSettled)) known.set(person.id, count)
    return count
  }

  return (person: Rec<Person>) => {
    const past = pastOf(person)
    const now = judgeToday ? countToday(today, judgeToday(person, today)) : []
    const days = now.length ? [...past.days, ...now.map(countOf)] : past.days
    const recent = days.filter(({ day }) => day >= since)
    return {
      days,
      overtimeMin: past.overtimeMin + (today >= since ? sumOf(now, ({ overtimeMin }) => overtimeMin) : 0),
      absent: recent.filter(({ status }) => status === 'absent').length,
      late: recent.filter(({ late }) => late).length,
      deduct: toDeduct(recent, past.short),
    }
  }
}

/** A night's shift ends on the next day, and whoever forgot to check out still may for some hours. */
const isSettled = ({ isOver, attendance, missedOut }: CountedDay) =>
  isOver && (!attendance || Boolean(attendance.out) || missedOut)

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
  attended: day.attended,
  absent: day.absent,
  came: cameOnClock(day),
  cameLate: isLate(day),
  late: isCountedLate(day),
  cost: costOf(day),
})
