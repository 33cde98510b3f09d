import {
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
import type { Person } from '../../../model/people/person'
import type {
  BucketKind,
  HoursBucket,
  HoursCell,
  HoursGroup,
  HoursPerson,
  HoursQuery,
  HoursReport,
  RosterPerson,
} from '../../../model/time/hours'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { departmentNames } from '../../people'
import { attendees } from '../attendance/register'
import { companyCalendar, plannedPerson } from '../calendar'
import { pastRules } from '../past-rules'
import { patternNames } from '../patterns/pattern-records'
import { timePolicy } from '../policy'
import { isTimeAdmin, managesTime } from '../rights'
import { type CountedDay, dayCounter, isLate } from './counted-days'
import { hoursFlags } from './hours-flags'
import { isFinished, sumTotals, totalsOf } from './hours-totals'

const LONGEST = 366
export const NO_TEAM = 'No team'
export const NO_DEPARTMENT = 'No department'

/** Hours worked against hours expected, for the people whose attendance the caller sees. */
export function hoursReport(call: ReadCall, query: HoursQuery): HoursReport {
  const { ruleOn, weekStart, weekOf } = companyCalendar(call)
  const today = todayBd(call.now)
  const { from, to } = spanOf(query, weekOf)
  if (from > to || daysOf(from, to).length > LONGEST) refuse('Choose a period of a year at most.')
  const policy = timePolicy(call)
  const roster = rosterOf(call, from, to)
  const shown = roster.filter(
    ({ row }) =>
      (!query.dept || row.dept === query.dept) &&
      (!query.team || row.team === query.team) &&
      (!query.personId || row.id === query.personId),
  )
  const { kind: bucketKind, buckets } = bucketsOf({ ...query, from, to }, weekStart, today)
  // what the policy allows a month is judged on whole months
  const judgedFrom = monthStart(from)
  const count = dayCounter(call, judgedFrom, to)
  const names = patternNames(call)

  const counted = shown.map(({ person, row }) => {
    const { days, weeks } = count(person)
    const inSpan = days.filter(({ day }) => day >= from)
    const weeksInSpan = weeks.filter(({ end }) => end >= from)
    const flags = hoursFlags(row, {
      days,
      weeks: weeksInSpan,
      policy,
      meId: call.me.id,
    })
    const perBucket = buckets.map((_, place) => inBucket(inSpan, buckets, place))
    const rule = ruleOn(plannedPerson(person), to < today ? to : today)
    const result: HoursPerson = {
      ...row,
      shift: names.get(rule?.patternId ?? '') ?? '',
      totals: totalsOf(inSpan, weeksInSpan, policy),
      flags: flags.length,
      cells: perBucket.map(cellOf),
    }
    return { perBucket, overtime: overtimeWhereWorked(perBucket), flags, result }
  })
  const people = counted.map(({ result }) => result)
  return {
    scope: isTimeAdmin(call) ? 'company' : roster.length > 1 ? 'team' : 'self',
    period: query.period,
    from,
    to,
    today,
    bucketKind,
    buckets,
    series: buckets.map((_, place) => {
      const { w, e, late, absent } = cellOf(counted.flatMap(({ perBucket }) => perBucket[place] ?? []))
      const overtimeMin = sumOf(counted, ({ overtime }) => overtime[place] ?? 0)
      return { workedMin: w, expectedMin: e, late, absent, overtimeMin, people: people.length }
    }),
    totals: sumTotals(people.map(({ totals }) => totals)),
    people,
    groups: { depts: groupsOf(people, 'dept'), teams: groupsOf(people, 'team') },
    flags: counted.flatMap(({ flags }) => flags),
    roster: roster.map(({ row }) => row),
    options: { depts: optionsOf(roster, 'dept'), teams: optionsOf(roster, 'team') },
    policy,
    canWarn: managesTime(call),
    canSetPolicy: isTimeAdmin(call),
    meId: call.me.id,
    overtimeOn: pastRules(call).countsOvertime(to),
  }
}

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

/** The people the caller may look at in a period, each with the first of their departments when it ended. */
export function rosterOf(
  call: ReadCall,
  from: string,
  to: string,
): { person: Rec<Person>; row: RosterPerson }[] {
  const departments = departmentNames(call, { past: true })
  return attendees(call, from, to).map(person => ({
    person,
    row: {
      id: person.id,
      name: person.name,
      pid: person.id,
      dept: person.departmentIds.map(id => departments.get(id)).find(Boolean) ?? NO_DEPARTMENT,
      team: person.team || NO_TEAM,
    },
  }))
}

const groupsOf = (people: HoursPerson[], key: 'dept' | 'team') =>
  [...groupBy(people, person => person[key])]
    .map(
      ([name, members]): HoursGroup => ({
        name,
        people: members.length,
        totals: sumTotals(members.map(({ totals }) => totals)),
        flags: sumOf(members, ({ flags }) => flags),
      }),
    )
    .sort((one, other) => one.name.localeCompare(other.name))

const optionsOf = (roster: { row: RosterPerson }[], key: 'dept' | 'team') =>
  [...groupBy(roster, ({ row }) => row[key])]
    .map(([name, members]) => ({ name, n: members.length }))
    .sort((one, other) => one.name.localeCompare(other.name))
