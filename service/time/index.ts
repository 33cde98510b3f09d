export { hasTimes } from './attendance/attendance-records'
export { isImporting } from './attendance/import-days'
export { companyCalendar } from './calendar'
export { Holidays } from './holidays/holiday-records'
export {
  companyHolidays,
  expectedHolidays,
  keepHoliday,
  publicHolidays,
  removeHoliday,
} from './holidays/holidays'
export { changedDays, daysKnownIn } from './hours/changed-days'
export { type DayOff, daysOffIn, deductedDays, latesPerDay } from './hours/deducted-days'
export { periodCounter } from './hours/period-counts'
export type { DayCount } from './hours/week-counts'
export { hoursInWords } from './hours-in-words'
export { decideLeave } from './leave/decide-leave'
export { leaveOfMany } from './leave/leave-of-many'
export { leaveOwed, unusedLeave } from './leave/leave-owed'
export { approvedLeave, Leaves } from './leave/leave-records'
export { OF_LEAVE_TAKEN } from './leave/leave-taken'
export { leaveViews } from './leave/leave-views'
export { longAway } from './leave/long-away'
export { maternityDays } from './leave/maternity-days'
export { recordsAttendance } from './settings'
export { waitingItems } from './skills/approval-skills'
export { isMissing, whoIsIn } from './skills/attendance-skills'
export { keptSince } from './skills/kept-since'
export { lastDayBeforeWork } from './skills/last-day-before-work'
export { overtimeSince } from './skills/overtime-counted'
