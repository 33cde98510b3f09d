import { addDays, DHAKA_OFFSET, dayNumber, monthStart, todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { Person } from '../../../model/people/person'
import type { HoursBucket, HoursCell } from '../../../model/time/hours'
import { staysUntil } from '../../../model/time/judged-day'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { stayOf } from '../attendance/attendance-records'
import { minutesInto } from '../attendance/judged-days'
import { keptForEach } from '../kept-for-each'
import { Policy, timePolicy } from '../policy'
import { type CountedDay, dayCounter, isLate } from './counted-days'
import { hoursFlags } from './hours-flags'
import type { HoursPeriod } from './hours-period'
import { isFinished, totalsOf } from './hours-totals'
import { type OnesHours, savedHours } from './saved-hours'

/** Of thousands, the pages of a report would each take seconds. Somebody may look at a month and at its weeks. */
const keptHours = keptForEach<OnesHours>({ most: 3, saved: savedHours, spanOf: wholeWeeks })

/** What the policy allows is judged on whole months, and overtime on whole weeks. */
function wholeWeeks(asked: string) {
  const [from = '', to = ''] = asked.split(',')
  return { from: addDays(monthStart(from), -7), to: addDays(to, 7) }
}

/** Counts people's hours in a period, each once until something changes them. */
export function onesHours(call: ReadCall, period: HoursPeriod) {
  const { from, to, bucketKind } = period
  const today = todayBd(call.now)
  const asked = [from, to, bucketKind, to < today ? '' : today, call.company.lastWrite(Policy)].join()
  const known = keptHours(call, asked)
  const knownOf = ({ id }: Rec<Person>) => {
    const before = known.get(id)
    return before && call.now.getTime() < (before.until ?? Number.POSITIVE_INFINITY) ? before : undefined
  }
  let counter: ReturnType<typeof hoursCounter> | undefined
  const count = (person: Rec<Person>) => {
    counter ??= hoursCounter(call, period)
    const counted = counter(person)
    known.set(person.id, counted)
    return counted
  }
  return { asked, knownOf, hoursOf: (person: Rec<Person>) => knownOf(person) ?? count(person) }
}

function hoursCounter(call: ReadCall, { from, to, buckets }: HoursPeriod) {
  const policy = timePolicy(call)
  const recent = addDays(todayBd(call.now), -2)
  // what the policy allows a month is judged on whole months
  const count = dayCounter(call, monthStart(from), to)
  return (person: Rec<Person>): OnesHours => {
    const { days, weeks } = count(person)
    const inSpan = days.filter(({ day }) => day >= from)
    const weeksInSpan = weeks.filter(({ end }) => end >= from)
    const perBucket = buckets.map((_, place) => inBucket(inSpan, buckets, place))
    const until = Math.min(
      ...[...days, ...(weeks.at(-1)?.days ?? [])].flatMap(day =>
        day.day >= recent ? changesAt(call, day) : [],
      ),
    )
    return {
      totals: totalsOf(inSpan, weeksInSpan, policy),
      cells: perBucket.map(cellOf),
      overtime: overtimeWhereWorked(perBucket),
      flags: hoursFlags(person.id, { days, weeks: weeksInSpan }, policy),
      until: Number.isFinite(until) ? until : null,
    }
  }
}

/** When the end of a day, or a forgotten check-out, changes what it came to. */
function changesAt({ now }: ReadCall, { day, attendance, plan, leave, counts }: CountedDay) {
  const stay = attendance && stayOf(attendance)
  const until = staysUntil({ plan, leave, counts, stay, now: minutesInto(day, now) })
  return (dayNumber(day) * 1440 + until) * 60_000 - DHAKA_OFFSET
}

function inBucket(days: CountedDay[], buckets: HoursBucket[], place: number) {
  const from = buckets[place]?.from ?? ''
  const next = buckets[place + 1]?.from
  return days.filter(({ day }) => day >= from && (!next || day < next))
}

function cellOf(days: CountedDay[]): HoursCell {
  const finished = days.filter(isFinished)
  return {
    w: sumOf(finished, day => day.workedMin),
    e: sumOf(finished, day => day.expectedMin),
    late: days.filter(isLate).length,
    absent: days.filter(({ status }) => status === 'absent').length,
  }
}

/** A week's overtime is counted on the day on which it ends, and shown on those before where they were worked. */
function overtimeWhereWorked(buckets: CountedDay[][]) {
  const shown: number[] = []
  let left = 0
  for (const [place, days] of [...buckets.entries()].reverse()) {
    left += sumOf(days, day => day.overtimeMin)
    const own = place ? Math.min(left, cellOf(days).w) : left
    shown[place] = own
    left -= own
  }
  return shown
}
