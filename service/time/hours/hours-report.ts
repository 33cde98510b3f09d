import {
  addDays,
  DHAKA_OFFSET,
  dayNumber,
  daysOf,
  dayText,
  monthEnd,
  monthStart,
  monthYear,
  parseIsoDate,
  shortDay,
  todayBd,
} from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import { PAGE_LENGTH, type Page, type PageAsked } from '../../../model/page'
import type { Person } from '../../../model/people/person'
import {
  type BucketKind,
  type HoursBucket,
  type HoursCell,
  type HoursFlag,
  type HoursGroup,
  type HoursPerson,
  type HoursQuery,
  type HoursReport,
  isAsked,
  type RosterPerson,
} from '../../../model/time/hours'
import { figureOrder, type HoursOrder, nameOrder } from '../../../model/time/hours-order'
import { staysUntil } from '../../../model/time/judged-day'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { stayOf } from '../attendance/attendance-records'
import { minutesInto } from '../attendance/judged-days'
import { rosterOf } from '../attendance/roster'
import { companyCalendar, plannedPerson } from '../calendar'
import { keptForEach } from '../kept-for-each'
import { pastRules } from '../past-rules'
import { patternNames } from '../patterns/pattern-records'
import { Policy, timePolicy } from '../policy'
import { isTimeAdmin, managesTime } from '../rights'
import { type CountedDay, dayCounter, isLate } from './counted-days'
import { hoursFlags } from './hours-flags'
import { isFinished, sumTotals, totalsOf } from './hours-totals'

const LONGEST = 366

/** Hours worked against hours expected, for the people whose attendance the caller sees. */
export function hoursReport(call: ReadCall, query: HoursQuery): HoursReport {
  const { from, to, bucketKind, buckets, roster, counted } = countedHours(call, query)
  const flagged = counted.flatMap(({ flags }) => (flags.length ? [flags] : []))
  return {
    scope: isTimeAdmin(call) ? 'company' : roster.length > 1 ? 'team' : 'self',
    period: query.period,
    from,
    to,
    today: todayBd(call.now),
    bucketKind,
    buckets,
    series: seriesOf(counted, buckets),
    totals: sumTotals(counted.map(({ totals }) => totals)),
    groups: { depts: groupsOf(counted, 'dept'), teams: groupsOf(counted, 'team') },
    flags: worstFirst(flagged)
      .slice(0, MOST_FLAGGED)
      .map(own => own.map(flag => ({ ...flag, canWarn: flag.personId !== call.me.id }))),
    flagged: { people: flagged.length, flags: sumOf(flagged, ({ length }) => length) },
    roster: roster.map(({ row }) => row),
    options: { depts: optionsOf(roster, 'dept'), teams: optionsOf(roster, 'team') },
    policy: timePolicy(call),
    canWarn: managesTime(call),
    canSetPolicy: isTimeAdmin(call),
    meId: call.me.id,
    overtimeOn: pastRules(call).countsOvertime(to),
  }
}

const MOST_FLAGGED = 100

/** The people of a report, each with their own figures. */
export function hoursPeople(
  call: ReadCall,
  query: HoursQuery,
  { by, down }: HoursOrder,
  { after, limit = PAGE_LENGTH }: PageAsked,
): Page<HoursPerson> {
  const end = Number(after ?? 0) + limit
  const pageOf = <Item>(all: Item[]) => all.slice(end - limit, end)
  const pageWith = (items: HoursPerson[], total: number) => ({
    items,
    next: end < total ? String(end) : undefined,
    total,
  })
  if (by === 'name' || by === 'dept') {
    // nobody else's figures have to be known
    const order = nameOrder(by, down)
    const { counted, total, personOf } = countedHours(call, query, people =>
      pageOf(people.toSorted((one, other) => order(one.row, other.row))),
    )
    return pageWith(counted.map(personOf), total)
  }
  const { counted, total, personOf } = countedHours(call, query)
  return pageWith(pageOf(counted.map(personOf).sort(figureOrder(by, down))), total)
}

interface OnesHours extends Pick<HoursPerson, 'totals' | 'cells'> {
  flags: HoursFlag[]
  overtime: number[]
  /** the moment from which they may be others, without anything being written */
  until: number
}

/** Of thousands, the pages of a report would each take seconds. Somebody may look at a month and at its weeks. */
const keptHours = keptForEach<OnesHours>({ most: 3 })

type Roster = ReturnType<typeof rosterOf>

/** `among` picks those to count, where not all that a query shows are wanted. */
function countedHours(call: ReadCall, query: HoursQuery, among = (shown: Roster) => shown) {
  const { ruleOn, weekStart, weekOf } = companyCalendar(call)
  const today = todayBd(call.now)
  const { from, to } = spanOf(query, weekOf)
  if (from > to || daysOf(from, to).length > LONGEST) refuse('Choose a period of a year at most.')
  const roster = rosterOf(call, from, to)
  const { kind: bucketKind, buckets } = bucketsOf({ ...query, from, to }, weekStart, today)
  const names = patternNames(call)

  const on = to < today ? '' : today
  const known = keptHours(call, [from, to, bucketKind, on, call.company.lastWrite(Policy)].join())
  let counter: ReturnType<typeof hoursCounter> | undefined
  const count = (person: Rec<Person>) => {
    counter ??= hoursCounter(call, { from, to, buckets })
    return counter(person)
  }
  const hoursOf = (person: Rec<Person>) => {
    const before = known.get(person.id)
    if (before && call.now.getTime() < before.until) return before
    const counted = count(person)
    known.set(person.id, counted)
    return counted
  }
  const isShown = isAsked(query)
  const shown = roster.filter(({ row }) => isShown(row))
  const counted = among(shown).map(({ person, row }): Counted => {
    const { totals, cells, flags, overtime } = hoursOf(person)
    return { person, row, totals, cells, flags, overtime }
  })
  const personOf = ({ person, row, totals, cells, flags }: Counted): HoursPerson => {
    const rule = ruleOn(plannedPerson(person), to < today ? to : today)
    const shift = names.get(rule?.patternId ?? '') ?? ''
    return { ...row, totals, cells, shift, flags: flags.length }
  }
  return { from, to, bucketKind, buckets, roster, counted, total: shown.length, personOf }
}

interface Counted extends Omit<OnesHours, 'until'> {
  person: Rec<Person>
  row: RosterPerson
}

function hoursCounter(
  call: ReadCall,
  { from, to, buckets }: { from: string; to: string; buckets: HoursBucket[] },
) {
  const policy = timePolicy(call)
  const recent = addDays(todayBd(call.now), -2)
  // what the policy allows a month is judged on whole months
  const count = dayCounter(call, monthStart(from), to)
  return (person: Rec<Person>): OnesHours => {
    const { days, weeks } = count(person)
    const inSpan = days.filter(({ day }) => day >= from)
    const weeksInSpan = weeks.filter(({ end }) => end >= from)
    const perBucket = buckets.map((_, place) => inBucket(inSpan, buckets, place))
    return {
      totals: totalsOf(inSpan, weeksInSpan, policy),
      cells: perBucket.map(cellOf),
      overtime: overtimeWhereWorked(perBucket),
      flags: hoursFlags(person, { days, weeks: weeksInSpan, policy, meId: call.me.id }),
      until: Math.min(
        ...[...days, ...(weeks.at(-1)?.days ?? [])].flatMap(day =>
          day.day >= recent ? changesAt(call, day) : [],
        ),
      ),
    }
  }
}

/** When the end of a day, or a forgotten check-out, changes what it came to. */
function changesAt({ now }: ReadCall, { day, attendance, ...judged }: CountedDay) {
  const stay = attendance && stayOf(attendance)
  const until = staysUntil({ ...judged, stay, now: minutesInto(day, now) })
  return (dayNumber(day) * 1440 + until) * 60_000 - DHAKA_OFFSET
}

/** One person after the other: thousands lie too far apart in memory to go through them for each figure. */
function seriesOf(counted: Counted[], buckets: HoursBucket[]): HoursReport['series'] {
  const series = buckets.map(() => ({
    ...{ workedMin: 0, expectedMin: 0, late: 0, absent: 0 },
    ...{ overtimeMin: 0, people: counted.length },
  }))
  for (const { cells, overtime } of counted)
    for (const [place, sum] of series.entries()) {
      const { w = 0, e = 0, late = 0, absent = 0 } = cells[place] ?? {}
      sum.workedMin += w
      sum.expectedMin += e
      sum.late += late
      sum.absent += absent
      sum.overtimeMin += overtime[place] ?? 0
    }
  return series
}

const seriousCount = (flags: HoursFlag[]) => flags.filter(({ level }) => level === 'serious').length

/** The serious ones of each first; people with more serious ones, then with more, come first. */
const worstFirst = (flagged: HoursFlag[][]) =>
  flagged
    .map(own =>
      own.toSorted((one, other) => Number(other.level === 'serious') - Number(one.level === 'serious')),
    )
    .sort((one, other) => seriousCount(other) - seriousCount(one) || other.length - one.length)

/** A week begins as the company's weeks did then. */
type WeekStart = (day: string) => string

function spanOf({ period, at, from, to }: HoursQuery, weekOf: (day: string) => string[]) {
  if (period === 'custom') return { from, to }
  if (period === 'month') return { from: monthStart(at), to: monthEnd(at) }
  const week = weekOf(at)
  return { from: week[0] ?? at, to: week.at(-1) ?? at }
}

/** A week is shown by its days, a month by its weeks, and longer by months. */
function bucketsOf({ period, from, to }: HoursQuery, weekStart: WeekStart, today: string) {
  const length = daysOf(from, to).length
  const kind: BucketKind =
    period === 'week' || length <= 14 ? 'day' : period === 'month' || length <= 92 ? 'week' : 'month'
  const startOf = {
    day: (day: string) => day,
    week: weekStart,
    month: (day: string) => monthStart(day),
  }[kind]
  const labelOf = {
    day: (day: string) => dayText(parseIsoDate(day), { weekday: true }).replace(/ \w+$/, ''),
    week: (day: string) => shortDay(day),
    month: (day: string) => monthYear(day).replace(/^(\w{3})\w*/, '$1'),
  }[kind]
  const buckets = [...groupBy(daysOf(from, to), startOf)].map(([key, days]): HoursBucket => {
    const [first = from] = days
    return { key, label: labelOf(first), from: first, done: (days.at(-1) ?? to) < today }
  })
  return { kind, buckets }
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

const groupsOf = (counted: Counted[], key: 'dept' | 'team') =>
  [...groupBy(counted, ({ row }) => row[key])]
    .map(
      ([name, members]): HoursGroup => ({
        name,
        people: members.length,
        totals: sumTotals(members.map(({ totals }) => totals)),
        flags: sumOf(members, ({ flags }) => flags.length),
      }),
    )
    .sort((one, other) => one.name.localeCompare(other.name))

const optionsOf = (roster: { row: RosterPerson }[], key: 'dept' | 'team') =>
  [...groupBy(roster, ({ row }) => row[key])]
    .map(([name, members]) => ({ name, n: members.length }))
    .sort((one, other) => one.name.localeCompare(other.name))
