/*
 * Describes the Time module to the rest of the client: its pages, home cards, profile sections,
 * rows for waiting matters, menu entries and search entries. Screens and cards are given as
 * functions that import them, so their code is fetched when somebody calls `load` and not with
 * this module. Conditions called needs look at the person and the boot data to decide whether an
 * entry applies. Pages all pass through one helper that adds what they share.
 */
import { CalendarCheck, CalendarClock } from 'lucide-react'
import type { ComponentType } from 'react'
import { outranks } from '../../model/access'
import { hasMoneyAccess } from '../core/access'
import type { ClientModule, Need, PageEntry, PageProps } from '../core/client-module'

/**
 * The rank must fit and the flag must not be false. Comparing with false means that a missing
 * `boot.time` or a missing flag counts as yes, so only an explicit false takes the entry away.
 */
const managesTime: Need = ({ role }, boot) => outranks(role, 'manager') && boot.time?.manages !== false
/**
 * Missing boot data counts as switched on here too.
 */
const recordsAttendance: Need = (_, boot) => boot.time?.attendanceOn !== false
/**
 * Any one of the three is enough, so somebody who doesn't manage time still gets Approvals through
 * `undo.mine` or admin access to money. Boolean turns whatever `mine` holds into the plain yes or
 * no that a need returns.
 */
const approves: Need = (person, boot) =>
  managesTime(person, boot) || Boolean(boot.undo?.mine) || hasMoneyAccess(person, 'admin')

/**
 * The keys under `pages` are the names used to go to a screen, as `go('time.setup')` does on the
 * locations page. Renaming one means changing its callers, the menu and the search entries with
 * it.
 */
export const time: ClientModule = {
  name: 'time',
  areas: ['time', 'people'],
  pages: {
    time: timePage(() => import('./home/time-home').then(({ TimeHome }) => TimeHome)),
    'time.leave': timePage(() => import('./leave/leave-page').then(({ LeavePage }) => LeavePage)),
    'time.approvals': timePage(() =>
      import('./approvals/approvals-page').then(({ ApprovalsPage }) => ApprovalsPage),
    ),
    'time.calendar': timePage(() =>
      import('./schedule/schedule-page').then(({ SchedulePage }) => SchedulePage),
    ),
    'time.attendance': timePage(() =>
      import('./attendance/attendance-page').then(({ AttendancePage }) => AttendancePage),
    ),
    'time.locations': timePage(() =>
      import('./locations/locations-page').then(({ LocationsPage }) => LocationsPage),
    ),
    'time.phone': timePage(() =>
      import('./check-in/phone-check-in-page').then(({ PhoneCheckInPage }) => PhoneCheckInPage),
    ),
    'time.holidays': timePage(() =>
      import('./holidays/holidays-page').then(({ HolidaysPage }) => HolidaysPage),
    ),
    'time.setup': timePage(() =>
      import('./setup/time-setup-page').then(({ TimeSetupPage }) => TimeSetupPage),
    ),
    'time.deduction': timePage(() =>
      import('./deductions/deduction-route').then(({ DeductionRoute }) => DeductionRoute),
    ),
    'time.review': timePage(() => import('./reviews/review-route').then(({ ReviewRoute }) => ReviewRoute)),
  },
  home: [
    {
      at: 0,
      isNews: true,
      // many owners never do, and guests have no hours here
      need: (person, boot) => !['owner', 'guest'].includes(person.role) && recordsAttendance(person, boot),
      // The import gives a whole module, so `then` picks the component out of it. The other `load`
      // functions here do the same.
      load: () => import('./home/to-check-in').then(({ ToCheckIn }) => ToCheckIn),
    },
    {
      at: 8,
      card: true,
      // Exactly this role: unlike the needs above, it doesn't let higher ranks through.
      need: ({ role }) => role === 'member',
      load: () => import('./home/my-time-card').then(({ MyTimeCard }) => MyTimeCard),
    },
  ],
  profile: [
    {
      at: 1,
      load: () => import('./reviews/attendance-record').then(({ AttendanceRecord }) => AttendanceRecord),
    },
    {
      at: 2,
      load: () => import('./warnings/warnings-section').then(({ WarningsSection }) => WarningsSection),
    },
  ],
  waits: {
    'time.leave': {
      at: 1,
      load: () => import('./approvals/leave-approval-row').then(({ LeaveApprovalRow }) => LeaveApprovalRow),
    },
    'time.fix': {
      at: 2,
      load: () => import('./approvals/fix-approval-row').then(({ FixApprovalRow }) => FixApprovalRow),
    },
    'time.place': {
      at: 3,
      load: () => import('./places/place-change-row').then(({ PlaceChangeRow }) => PlaceChangeRow),
    },
    'time.review': {
      at: 4,
      title: 'Check-in reviews',
      load: () => import('./reviews/waiting-review-row').then(({ WaitingReviewRow }) => WaitingReviewRow),
    },
    'time.deduction': {
      at: 5,
      title: 'Time deductions',
      load: () =>
        import('./deductions/waiting-deduction-row').then(({ WaitingDeductionRow }) => WaitingDeductionRow),
    },
  },
  navigation: [
    {
      section: '',
      at: 5,
      id: 'approvals',
      label: 'Approvals',
      page: 'time.approvals',
      icon: CalendarCheck,
      need: approves,
    },
    {
      section: 'People',
      at: 2,
      id: 'time',
      label: 'Time',
      icon: CalendarClock,
      desc: 'Check-in, leave, holidays and attendance',
      need: 'member',
      children: [
        { at: 1, id: 'tm-home', label: 'Overview', page: 'time.home' },
        { at: 2, id: 'tm-leave', label: 'Leave', page: 'time.leave' },
        { at: 3, id: 'tm-cal', label: 'Schedule', page: 'time.calendar' },
        { at: 4, id: 'tm-att', label: 'Attendance', page: 'time.attendance', need: recordsAttendance },
        {
          at: 5,
          id: 'tm-loc',
          label: 'Locations',
          page: 'time.locations',
          // Both must hold, so a manager loses this entry too once attendance is explicitly off.
          // The page has an empty state of its own for that case.
          need: (person, boot) => recordsAttendance(person, boot) && managesTime(person, boot),
        },
        { at: 6, id: 'tm-hol', label: 'Holidays', page: 'time.holidays' },
        { at: 7, id: 'tm-setup', label: 'Setup', page: 'time.setup', need: managesTime },
      ],
    },
  ],
  search: {
    actions: [
      { at: 3, label: 'Ask for time off', words: 'leave request sick holiday vacation', page: 'time.leave' },
    ],
    pages: [
      { at: 39, label: 'Time', words: 'check in check out break', page: 'time.home' },
      { at: 40, label: 'Leave', words: 'time off sick days left', page: 'time.leave' },
      { at: 41, label: 'Approvals', page: 'time.approvals' },
      { at: 42, label: 'Schedule: who works when, who is away', page: 'time.calendar' },
      { at: 43, label: 'Attendance', words: 'late fix a day forgot', page: 'time.attendance' },
      { at: 44, label: 'Check-in locations: where people check in and out from', page: 'time.locations' },
      { at: 45, label: 'Holidays', page: 'time.holidays' },
      { at: 46, label: 'Leave and attendance setup', page: 'time.setup', need: 'admin' },
      {
        at: 46,
        label: 'Working week and office hours',
        words: 'days off weekend friday saturday',
        page: 'time.setup',
        params: { section: 'week' },
        need: 'admin',
      },
      { at: 47, label: 'Work patterns: expected hours per person, team or type', page: 'time.setup' },
    ],
  },
}

/** Pages of Time open once the record is there that all of them share. */
function timePage(load: () => Promise<ComponentType<PageProps>>): PageEntry {
  // Gives every page built here the same area condition, so a new page gets it by going through
  // this helper.
  return {
    may: { area: 'time' },
    // Both imports start together, so the wrapper costs no second wait, and a failure of either
    // rejects the whole load. Pages rely on being wrapped: LocationsPage, for one, reads
    // `useTime().boot` without checking that it is there. The wrapper's module is evaluated once
    // and then reused by the other pages.
    load: () => Promise.all([import('./in-time'), load()]).then(([{ inTime }, Content]) => inTime(Content)),
  }
}
