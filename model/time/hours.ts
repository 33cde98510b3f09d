import type { Page, PageAsked } from '../page'
import type { Deduction } from './deductions'
import type { HoursOrder } from './hours-order'
import type { DayBasis, DayStatus } from './judged-day'
import type { TimePolicy } from './policy'

export interface HoursQuery extends PeopleAsked {
  period: 'week' | 'month' | 'custom'
  /** a day inside the week or month */
  at: string
  /** of a custom period */
  from: string
  to: string
  /** only of these, by id */
  among?: string[] | undefined
}

/** A name to narrow to, or empty. */
export interface PeopleAsked {
  dept: string
  team: string
  personId: string
}

/** What somebody, a group or a stretch of time came to. Minutes are of working time; days still to come don't count. */
export interface HoursTotals {
  workedMin: number
  expectedMin: number
  /** null where nothing is expected */
  hoursPct: number | null
  overtimeMin: number
  /** working days so far, and how many of them they were present */
  sched: number
  attended: number
  attendanceRate: number | null
  /** days with a set start they came in on, in time and late */
  onTime: number
  late: number
  came: number
  punctuality: number | null
  lateMin: number
  /** days left early, and without a check-out */
  early: number
  missedOut: number
  absent: number
  leave: number
  unpaid: number
  /** a person's */
  avgWeekMin: number
  people: number
  setPeople: number
  weeklyPeople: number
  untimedPeople: number
  /** people on weekly hours who checked in */
  weeklyIn: number
  longDays: number
  weeksOverNormal: number
  weeksOverMax: number
}

/** Somebody went past what the policy allows. */
export interface HoursFlag {
  key: string
  personId: string
  name: string
  level: 'serious' | 'over'
  text: string
  /** offered when a warning is written about it */
  reason: string
  facts: string[]
  period: string
  canWarn: boolean
}

export interface HoursBucket {
  key: string
  label: string
  from: string
  /** it is over */
  done: boolean
}
export type BucketKind = 'day' | 'week' | 'month'

export interface HoursCell {
  /** minutes worked and expected */
  w: number
  e: number
  late: number
  absent: number
}

export interface HoursPerson extends RosterPerson {
  /** what their hours are called */
  shift: string
  totals: HoursTotals
  flags: number
  /** one a bucket */
  cells: HoursCell[]
}

export interface RosterPerson {
  id: string
  name: string
  pid: string
  dept: string
  team: string
}

export interface HoursGroup {
  name: string
  people: number
  totals: HoursTotals
  flags: number
}

export interface HoursReport {
  scope: 'self' | 'company' | 'team'
  period: HoursQuery['period']
  from: string
  to: string
  today: string
  bucketKind: BucketKind
  buckets: HoursBucket[]
  series: {
    workedMin: number
    overtimeMin: number
    expectedMin: number
    late: number
    absent: number
    people: number
  }[]
  totals: HoursTotals
  groups: { depts: HoursGroup[]; teams: HoursGroup[] }
  /** of the people who are furthest past the policy, each with all of theirs */
  flags: HoursFlag[][]
  /** how many there are of everybody */
  flagged: { people: number; flags: number }
  roster: RosterPerson[]
  options: { depts: { name: string; n: number }[]; teams: { name: string; n: number }[] }
  policy: TimePolicy
  canWarn: boolean
  canSetPolicy: boolean
  meId: string
  overtimeOn: boolean
}

/** One person's attendance, of a period and the last twelve months. */
export interface PersonRecord {
  person: {
    id: string
    name: string
    title: string
    depts: string[]
    dept: string
    team: string
    pid: string
    start?: string | undefined
    shift: { name: string; start?: string | undefined; end?: string | undefined; breakMin: number }
  }
  today: string
  period?:
    | { from: string; to: string; totals: HoursTotals; days: RecordDay[]; deductions: Deduction[] }
    | undefined
  canDeduct: boolean
  canWarn: boolean
  flags: HoursFlag[]
  totals: HoursTotals
  /** of the last three months, and of the three before */
  trend: Record<'attendance' | 'punctuality' | 'avgWeekMin', [number | null, number | null]>
  streaks: { onTime: number; bestOnTime: number; perfectWeeks: number }
  months: { label: string; totals: HoursTotals }[]
  weeks: {
    key: string
    label: string
    workedMin: number
    expectedMin: number
    late: number
    absent: number
  }[]
  recent: { d: string; status: DayStatus; in: string; out: string; missed: boolean; workedMin: number }[]
  policy: TimePolicy
  yearAvg: { on: boolean; weekMin: number | null; over: boolean; limitH: number }
}

export interface RecordDay {
  d: string
  plan: string
  in: string
  out: string
  breakMin: number
  breaks: number
  workedMin: number
  lateMin: number
  status: DayStatus
  basis: DayBasis
  leave: string
  /** where its check-in review stands */
  review: string
  deductedMin: number
  deductWhy: string
}

/** Whether somebody is among those asked for. */
export const isAsked =
  ({ dept, team, personId }: PeopleAsked) =>
  (person: RosterPerson) =>
    (!dept || person.dept === dept) &&
    (!team || person.team === team) &&
    (!personId || person.id === personId)

export interface HoursMethods {
  'time.hours'(query: HoursQuery): HoursReport
  'time.hours.people'(query: HoursQuery, order: HoursOrder, asked: PageAsked): Page<HoursPerson>
  'time.person.record'(person: string, period?: { from: string; to: string } | null): PersonRecord
}
