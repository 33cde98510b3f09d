/*
 * Joins the method signatures of the time features into one type and labels some of those methods
 * by how they act. The feature interfaces and the few methods declared here merge into
 * `TimeMethods`, against which the table of traits is then checked. Apart from that table
 * everything here is types and is gone at run time.
 */
import type { Traits } from '../traits'
import type { AttendanceFix, AttendanceMethods } from './attendance'
import type { TimeBoot } from './boot'
import type { DeductionMethods } from './deductions'
import type { HolidayMethods } from './holidays'
import type { HoursMethods } from './hours'
import type { LeaveMethods, LeaveRequest } from './leave-request'
import type { LocationMethods } from './locations'
import type { PatternMethods } from './patterns-board'
import type { PlaceChange, PlaceMethods } from './places'
import type { TimePolicy } from './policy'
import type { PunchMethods } from './punch'
import type { ReviewMethods } from './reviews'
import type { ScheduleMethods } from './schedule'
import type { TimeSettings, TimeSettingsPatch } from './settings'
import type { WarningMethods } from './warnings'

/**
 * Members keep their full dotted names, so two of the extended interfaces may share a name only if
 * its types agree; otherwise this doesn't compile.
 */
export interface TimeMethods
  extends LeaveMethods,
    HolidayMethods,
    ScheduleMethods,
    PatternMethods,
    AttendanceMethods,
    HoursMethods,
    DeductionMethods,
    ReviewMethods,
    WarningMethods,
    PunchMethods,
    PlaceMethods,
    LocationMethods {
  'time.boot'(): TimeBoot
  'time.settings.save'(patch: TimeSettingsPatch): TimeSettings
  'time.policy.save'(policy: TimePolicy): void
  /** what waits for the caller's answer */
  'time.approvals'(): { leave: LeaveRequest[]; fixes: AttendanceFix[]; homes: PlaceChange[] }
}

/**
 * `satisfies` checks the entries against `TimeMethods` without widening them, and `as const` keeps
 * each label as its literal. A method that has no entry, such as `time.settings.save`, simply
 * carries no label here.
 */
export const timeTraits = {
  'time.approvals': 'read',
  'time.attendance.day': 'read',
  'time.attendance.import.get': 'read anew',
  'time.attendance.month': 'read',
  'time.attendance.overview': 'read',
  'time.balances': 'read',
  'time.deductions.context': 'read',
  'time.hours': 'read',
  'time.hours.people': 'read',
  'time.leave.file': 'read',
  'time.locations': 'read',
  'time.locations.log': 'read',
  'time.locations.today': 'read',
  'time.people': 'read',
  'time.person.record': 'read',
  'time.reviews.record_for': 'read',
  'time.schedule': 'read',
  'time.schedule.birthdays': 'read',
  'time.schedule.cell': 'read',
  'time.schedule.coverage': 'read',
  'time.schedule.find': 'read',
  'warnings.file': 'read',
  'time.punch.handoff.status': 'read anew',
  'warnings.issue': 'change',
} as const satisfies Traits<TimeMethods>
