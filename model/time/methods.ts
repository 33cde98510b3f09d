import type { FileData } from '../kernel/files'
import type { AttendanceFix, AttendanceMethods } from './attendance'
import type { TimeBoot } from './boot'
import type { DeductionMethods } from './deductions'
import type { CompanyHoliday } from './holidays'
import type { HoursMethods } from './hours'
import type { LeaveBalance, LeaveType } from './leave'
import type {
  LeaveAmendInput,
  LeaveAsk,
  LeaveCalendarDay,
  LeaveListQuery,
  LeavePreview,
  LeaveRequest,
  LeaveRequestInput,
  TimePerson,
} from './leave-request'
import type { LocationMethods } from './locations'
import type {
  AssignRequest,
  KeptPerson,
  NamedPattern,
  PreviewRequest,
  SavedPattern,
  ServedBoard,
  ServedWhoChanges,
} from './patterns-board'
import type { PlaceChange, PlaceMethods } from './places'
import type { TimePolicy } from './policy'
import type { PunchMethods } from './punch'
import type { ReviewMethods } from './reviews'
import type { PersonDay, ScheduleData, ScheduleRequest } from './schedule'
import type { TimeSettings, TimeSettingsPatch } from './settings'
import type { WarningMethods } from './warnings'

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

export interface LeaveMethods {
  'time.leave.preview'(ask: LeaveAsk): LeavePreview
  'time.leave.request'(request: LeaveRequestInput): LeaveRequest
  /** with `undo` an approval is told only after some seconds */
  'time.leave.decide'(
    id: string,
    verdict: 'approve' | 'reject',
    note: string,
    options?: { undo?: boolean | undefined },
  ): { undoSeconds: number }
  'time.leave.undo'(id: string): void
  'time.leave.get'(id: string): LeaveRequest
  'time.leave.file'(id: string): FileData
  'time.leave.list'(query: LeaveListQuery): LeaveRequest[]
  'time.leave.amend'(id: string, changed: LeaveAmendInput): LeaveRequest
  'time.leave.attach'(id: string, file: FileData): LeaveRequest
  'time.leave.cancel'(id: string, reason: string): void
  'time.leave.calendar'(from: string, to: string): LeaveCalendarDay[]
  'time.people'(): TimePerson[]
  /** the year 0 is this one */
  'time.balances'(person: string, year: number): { balances: LeaveBalance[] }
  'time.balance.adjust'(person: string, typeId: string, days: number, reason: string): LeaveBalance[]
  'time.types.save'(type: Omit<LeaveType, 'id' | 'code'> & { id?: string | undefined }): void
  'time.types.remove'(id: string): void
}

export interface HolidayMethods {
  'time.holidays.list'(year: number): CompanyHoliday[]
  'time.holidays.seed'(year: number): { holidays: CompanyHoliday[]; added: number }
  'time.holidays.save'(
    holiday: Omit<CompanyHoliday, 'id' | 'estimate'> & { id?: string | undefined },
  ): CompanyHoliday[]
  'time.holidays.remove'(id: string): CompanyHoliday[]
}

export interface ScheduleMethods {
  'time.schedule'(request: ScheduleRequest): ScheduleData
  'time.schedule.cell'(person: string, day: string): PersonDay
  /** as `MM-DD`; empty stops sharing */
  'time.birthday.share'(day: string): void
}

export interface PatternMethods {
  'time.patterns.list'(): ServedBoard
  /** a change makes a new version that counts from the given day */
  'time.patterns.save'(pattern: NamedPattern, from: string): SavedPattern
  'time.patterns.preview'(request: PreviewRequest): ServedWhoChanges
  'time.patterns.assign'(request: AssignRequest): { changed: string[]; skipped: KeptPerson[] }
  'time.patterns.archive'(id: string, moveTo: string): void
  'time.patterns.rules.end'(id: string, lastDay: string): void
  'time.patterns.rules.order'(ids: string[]): void
}
