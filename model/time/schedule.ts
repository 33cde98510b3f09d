import type { DayCoverage } from './day-coverage'
import type { DayStatus } from './judged-day'
import type { LeaveSpan } from './leave'
import type { ReviewedTime } from './reviews'
import type { CheckInWhere } from './where'
import type { Arrangement, TimeSpan } from './work-pattern'

export interface ScheduleRequest {
  from: string
  to: string
  /** `all`, `mine`, or `team:`, `dept:`, `pattern:` or `person:` with an id */
  show: string
  group: ScheduleGrouping
  /** with check-in times and breaks */
  detail?: boolean | undefined
  /** only those with leave, an absence or a check-in to review */
  away?: boolean | undefined
  /** a part of a long list, in which people stand under each of their groups */
  lines?: { from: number; count: number } | undefined
}

export const SCHEDULE_GROUPINGS = ['team', 'dept', 'pattern', 'none'] as const
export type ScheduleGrouping = (typeof SCHEDULE_GROUPINGS)[number]

/** Who works when, for a period and some people. Values that many days share are sent once, in `cells`. */
export interface ScheduleData {
  from: string
  to: string
  today: string
  /** on the company's clock */
  now: string
  weekStart: number
  attendanceOn: boolean
  tz: string
  days: ScheduleDay[]
  /** where only some lines were asked for, the others are missing */
  rows: ScheduleRow[]
  lines?: { from: number; of: number }
  cells: ScheduleCell[]
  spans: ScheduleSpan[]
  marks: ScheduleMark[]
  /** person-days whose check-in waits for a review */
  flags: { r: number; d: string }[]
  actual?: DayActual[]
  types: { name: string; color: string }[]
  pats: { name: string }[]
  /** with how many people are in each */
  groups: { label: string; n: number }[]
  group: ScheduleGrouping
  opts: ScheduleOptions
  me: {
    /** sees others in full, as their manager or an admin */
    fullOthers: boolean
    owner: boolean
    settings: { scheduleAll: boolean; schedulePendingToPeers: boolean }
  }
  bal?: { name: string; color: string; left: number | null; taken: number }[]
}

interface ScheduleDay {
  d: string
  off: boolean
  /** the holiday's name */
  hol?: string
  /** one that people may take, while the company works */
  opt?: string
  /** its date is expected, not sure */
  est?: boolean
}

export interface ScheduleRow {
  id: string
  name: string
  title: string
  /** `peer`: hours and "Away", nothing more */
  scope: 'full' | 'peer'
  /** by day, the place in `cells` */
  c: number[]
  /** the place in `pats` */
  pat?: number
  /** where the pattern comes from */
  src?: string
  /** places in `groups` */
  gs: number[]
  weekMin: number
  sum?: { worked: number; onTime: number; late: number; absent: number; wm: number; em: number }
}

/** One person's one day. */
export interface ScheduleCell {
  k: PlanKind
  /** "09:00-13:00,14:00-18:00" */
  w?: string
  /** minutes expected */
  m?: number
  /** planned by another pattern than the one that the row names */
  other?: boolean
  att?: DayAttendance
  /** minutes late, minutes worked */
  lm?: number
  wm?: number
}

export type PlanKind =
  'work' | 'split' | 'flexday' | 'flex' | 'output' | 'none' | 'off' | 'hol' | 'pre' | 'post'

export type DayAttendance = 'present' | 'late' | 'half' | 'absent' | 'upcoming' | 'worked_off'

export interface ScheduleSpan {
  r: number
  a: string
  b: string
  /** the place in `types`; -1 when the viewer may not know the kind */
  t: number
  /** approved or waiting */
  st: 'a' | 'p'
  h?: 'am' | 'pm'
}

export interface ScheduleMark {
  r: number
  d: string
  k: MarkKind
  /** years, for anniversaries */
  n?: number
}
export type MarkKind = 'bday' | 'anniv' | 'first' | 'last'

export interface DayActual {
  r: number
  /** times in and out; out is empty while checked in */
  seg: [string, string][]
  brk: [string, string][]
}

interface ScheduleOptions {
  /** whose month can be opened instead: id, name, group and job title */
  pick?: [string, string, string, string][]
  teams: ScheduleOption[]
  depts: ScheduleOption[]
  pats: ScheduleOption[]
}

export interface ScheduleOption {
  id: string
  label: string
  /** how many people */
  n: number
}

/** All about one person's one day, as far as the viewer may know. */
export interface PersonDay {
  person: { id: string; name: string; title: string; team: string }
  day: string
  scope: 'full' | 'peer'
  holiday: string
  off: boolean
  plan: {
    kind: PlanKind
    window: string
    pattern?: string
    arrangement?: Arrangement
    source?: string
    expectedMin?: number
    breakMin?: number
    breakWindow?: TimeSpan
    weekMin?: number
    summary?: string
  }
  /** what came of the day, once there is something to tell */
  actual?:
    | {
        status: DayStatus
        in: string
        out: string
        lateMin: number
        /** the end is empty while the break runs */
        breaks: [string, string][]
        workedMin: number
        deductedMin: number
        deductWhy: string
        overtimeMin: number
        /** of the check-in */
        where?: CheckInWhere | undefined
      }
    | undefined
  leave: PersonDayLeave[]
  /** of a colleague, in place of their leave: that they are away, not why */
  away: Pick<ScheduleSpan, 'st' | 'h'>[]
  /** the day's check-in review, while it needs an answer */
  review?: { id: string; text: string; period: ReviewedTime['period'] } | undefined
  marks: { k: MarkKind; n?: number }[]
  /** on the viewer's own day: the birthday they share, as `MM-DD` */
  self?: { bday: string; born: string }
  canAsk: boolean
  canMonth: boolean
  canPattern: boolean
  canDeduct: boolean
}

export interface PersonDayLeave extends LeaveSpan {
  /** empty when the viewer may not open it */
  id: string
  rev: number
  type: string
  color: string
  status: 'pending' | 'approved'
  decidedBy: string
  canDecide: boolean
}

export interface ScheduleMethods {
  'time.schedule'(request: ScheduleRequest): ScheduleData
  /** of everybody whom the request shows */
  'time.schedule.coverage'(request: ScheduleRequest): DayCoverage[]
  /** of those who share theirs, day by day */
  'time.schedule.birthdays'(from: string, to: string): { id: string; day: string; name: string }[]
  /** the first few whose names hold what was typed */
  'time.schedule.find'(typed: string): { id: string; name: string }[]
  'time.schedule.cell'(person: string, day: string): PersonDay
  /** as `MM-DD`; empty stops sharing */
  'time.birthday.share'(day: string): void
}
