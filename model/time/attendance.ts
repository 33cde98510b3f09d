import type { PageAsked } from '../page'
import type { PeopleAsked } from './hours'
import type { DayBasis, DayStatus } from './judged-day'

/** One person's day in the register. Times are "09:00", empty when there is none. */
export interface AttendanceDay {
  personId: string
  name: string
  team: string
  title: string
  /** the hours planned, as a label */
  shift: string
  /** the leave taken, as a label */
  leave: string
  status: DayStatus
  basis: DayBasis
  in: string
  out: string
  lateMin: number
  workedMin: number
}

/** A day of many people in a few figures, with the first of those who are away or late. */
export interface DayOverview {
  counts: Partial<Record<DayStatus, number>>
  away: AttendanceDay[]
  /** the latest first */
  late: AttendanceDay[]
}

/** A person's wish to set a day's times. */
export interface AttendanceFix {
  id: string
  day: string
  in: string
  out: string
  reason: string
  status: FixStatus
  /** the manager's words when it was declined */
  note: string
  name: string
}
export type FixStatus = 'pending' | 'approved' | 'rejected' | 'cancelled'

/** The month as pay counts it. */
export interface AttendanceMonth {
  days: string[]
  /** names of holidays by day */
  holidays: Record<string, string>
  /** so many lates cost a day's pay in it; 0 is never */
  latesPerDay?: number
  rows: AttendanceMonthRow[]
  /** leads to the people behind these, where a part was asked for */
  next?: string | undefined
}

/** Some of a month's people, page by page. */
export type MonthPart = PeopleAsked & PageAsked

export interface AttendanceMonthRow {
  personId: string
  name: string
  team: string
  days: DayStatus[]
  basis: DayBasis[]
  totals: MonthTotals
}

export interface MonthTotals {
  /** late days included */
  present: number
  late: number
  half: number
  absent: number
  leave: number
  unpaid: number
  overtimeMin: number
  /** days that come off basic pay */
  deductDays: number
}

/** One line of a file with times kept elsewhere. */
export interface PunchRow {
  /** an e-mail address, a People ID or a name */
  who: string
  day: string
  in: string
  out: string
}

export interface SkippedRow {
  /** counted from 1 */
  row: number
  why: string
}

/** What came of a file with times so far. */
export interface AttendanceImport {
  saved: number
  skipped: SkippedRow[]
  /** undoes it */
  batch?: string
  /** a long file comes in, or is undone, step by step: how many of its days are dealt with */
  coming?: { done: number; total: number }
  undone?: UndoImportResult
}

export interface UndoImportResult {
  restored: number
  /** days that changed since */
  kept: number
}

export interface AttendanceMethods {
  'time.attendance.day'(day: string): { rows: AttendanceDay[] }
  /** of whose attendance the caller sees; `others` leaves out their own */
  'time.attendance.overview'(day: string, others: boolean): DayOverview
  /** without both times the day is removed; `seen` are those that were on the screen */
  'time.attendance.edit'(
    person: string,
    day: string,
    came: string,
    left: string,
    why: string,
    seen?: Pick<AttendanceDay, 'in' | 'out'>,
  ): void
  'time.attendance.history'(person: string, day: string): { at: string; by: string; text: string }[]
  /** of everybody, or a part of them */
  'time.attendance.month'(month: string, part: '' | MonthPart): AttendanceMonth
  'time.attendance.import'(rows: PunchRow[]): AttendanceImport
  'time.attendance.import.get'(batch: string): AttendanceImport
  /** a long import is undone as it came in, by and by */
  'time.attendance.import.undo'(batch: string): UndoImportResult & Pick<AttendanceImport, 'coming'>
  /** an empty time keeps what the day has */
  'time.fix.request'(day: string, came: string, left: string, reason: string): AttendanceFix
  'time.fix.mine'(): AttendanceFix[]
  /** with `undo`, what it replaced waits again */
  'time.fix.withdraw'(id: string, options?: { undo: boolean }): void
  /** with `undo`, nothing comes of an approval before these seconds have passed */
  'time.fix.decide'(
    id: string,
    decision: 'approve' | 'reject',
    note: string,
    options?: { undo?: boolean },
  ): { undoSeconds: number }
  'time.fix.undo'(id: string): void
}
