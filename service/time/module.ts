/*
 * Describes the time area to the kernel as one object: what it stores, the calls and jobs it runs,
 * the notices it sends, its skills and its reports. Most of it is lists that bring together what
 * the folders of the area define. The few functions written here are thin: each takes the call,
 * asks the parts of the area and shapes their answer. What happens to people elsewhere comes in
 * through the handlers under `on`, which pass it to both leave and places where both are
 * concerned.
 */
import { todayBd } from '../../model/dates'
import type { Module } from '../kernel/module'
import { AttendanceChanges, Attendances, Fixes } from './attendance/attendance-records'
import { fixApproved } from './attendance/fixes'
import { forgetPositions, forgetPositionsOf } from './attendance/forget-positions'
import { Handoffs } from './attendance/handoff'
import { importShare, undoShare } from './attendance/import-days'
import { AttendanceImports, ImportShares } from './attendance/import-records'
import { punchState } from './attendance/punch-state'
import { beginTime } from './begin'
import { deductionApproved } from './deductions/deduct-time'
import { Deductions } from './deductions/deduction-records'
import { Holidays } from './holidays/holiday-records'
import { hoursReport } from './hours/hours-report'
import { saveHours } from './hours/save-hours'
import { saveWeek, saveWeeks, saveWeeksLater } from './hours/save-weeks'
import { SavedHours } from './hours/saved-hours'
import { SavedWeeks } from './hours/week-counts'
import { requestOfPaper } from './leave/ask-for-leave'
import { closeRequestsOf, leaveApproved } from './leave/decide-leave'
import { lengthenMaternityLeave } from './leave/first-kinds'
import { leaveDues } from './leave/leave-owed'
import { approvedLeave, LeaveAdjustments, Leaves, LeaveTypes } from './leave/leave-records'
import { awayForLong, tellNewApprovers, tellOfEarlierLeave } from './leave/new-approvers'
import { leaveNotices } from './leave/notices'
import { saveOwed } from './leave/save-owed'
import { SavedOwed } from './leave/saved-owed'
import { methods } from './methods'
import { endDepartmentHours } from './patterns/end-department-hours'
import { followPosition } from './patterns/follow-position'
import { NightConsents, PatternRules, Patterns, PatternVersions } from './patterns/pattern-records'
import { placeApproved, tellNewManagers, withdrawWaiting } from './places/change-place'
import { PersonPlaces, PlaceWishes } from './places/place-records'
import { Policy } from './policy'
import { askLater } from './reviews/ask-person'
import { closeDays, reviewMany, reviewOne, reviewShare } from './reviews/review-jobs'
import { Reviews } from './reviews/review-records'
import { tellAbsences } from './reviews/tell-reviewers'
import { hasTimeToManage, isTimeAdmin } from './rights'
import { sample } from './sample'
import { SharedBirthdays } from './schedule/marks'
import { Settings, timeSettings } from './settings'
import { approvalSkills } from './skills/approval-skills'
import { askedOfYou } from './skills/asked-of-you-skill'
import { attendanceSkills } from './skills/attendance-skills'
import { calendarSkills } from './skills/calendar-skills'
import { decideLeaveSkills } from './skills/decide-leave-skills'
import { fixSkills } from './skills/fix-skills'
import { hoursSkills } from './skills/hours-skills'
import { lateRulesSkills } from './skills/late-rules-skill'
import { leaveRuleSkills } from './skills/leave-rule-skills'
import { leaveSkills } from './skills/leave-skills'
import { leaveTakenSkills } from './skills/leave-taken-skill'
import { leaveWhy } from './skills/leave-why-skill'
import { leftEarly } from './skills/left-early-skill'
import { moveLeaveSkills } from './skills/move-leave-skill'
import { notCheckedOut } from './skills/not-checked-out-skill'
import { ownLeaveSkills } from './skills/own-leave-skills'
import { personDaySkills } from './skills/person-day-skills'
import { standInSkills } from './skills/stand-in-skills'
import { teamLeaveSkills } from './skills/team-leave-skills'
import { warningSkills } from './skills/warning-skills'
import { waits } from './waits'
import { Warnings } from './warnings/warning-records'

/**
 * The fields of an hours report that narrow it down, all left blank. Whoever spreads it still has
 * to add the period and a day within it, as readAhead does.
 */
const OF_ALL = { from: '', to: '', dept: '', team: '', personId: '' }

/**
 * In notifies the notices of leave are spread first, so an entry below with the same name would
 * replace theirs. A notice with `may` is bound to a role, and in some cases to the area too, while
 * one without it names no such limit. In catchUp saveWeeksLater is wrapped so that it gets the
 * call and nothing else, whereas the other two are handed over as they are and receive whatever
 * they are called with.
 */
export const time: Module = {
  name: 'time',
  methods,
  // Reckons the hours of the month that today falls in and drops the report, as `void` says.
  // Whoever calls this gets nothing back, so it is of use just for what the reckoning leaves ready
  // behind it.
  readAhead: call => void hoursReport(call, { ...OF_ALL, period: 'month', at: todayBd(call.now) }),
  kinds: [
    Settings,
    Policy,
    Holidays,
    LeaveTypes,
    Leaves,
    LeaveAdjustments,
    Patterns,
    PatternVersions,
    PatternRules,
    NightConsents,
    SharedBirthdays,
    Attendances,
    AttendanceChanges,
    AttendanceImports,
    ImportShares,
    Fixes,
    Deductions,
    Reviews,
    Warnings,
    Handoffs,
    PersonPlaces,
    PlaceWishes,
    SavedWeeks,
    SavedHours,
    SavedOwed,
  ],
  jobs: [
    closeDays,
    reviewOne,
    reviewMany,
    reviewShare,
    tellAbsences,
    askLater,
    forgetPositions,
    forgetPositionsOf,
    importShare,
    undoShare,
    saveWeek,
    saveWeeks,
    saveHours,
    saveOwed,
    leaveApproved,
    awayForLong,
    fixApproved,
    placeApproved,
    deductionApproved,
  ],
  begin: beginTime,
  catchUp: {
    'time.save_weeks': call => saveWeeksLater(call),
    'time.maternity_120': lengthenMaternityLeave,
    'time.long_leave': tellOfEarlierLeave,
  },
  notifies: {
    time: {
      ...leaveNotices,
      'hours.changed': { label: 'Your working hours change' },
      'fix.asked': { label: 'Somebody asks you to fix a day', may: { area: 'time', role: 'manager' } },
      'deduction.asked': { label: 'A manager asks to take time off a day', may: 'owner' },
      'deduction.answered': { label: 'Time you asked to take off is approved or declined', may: 'manager' },
      'deduction.yours': { label: 'Time is taken off your hours or given back' },
      'review.opened': {
        label: 'The attendance of your people needs a look',
        may: { area: 'time', role: 'manager' },
      },
      'review.replied': {
        label: 'Somebody explained their attendance',
        may: { area: 'time', role: 'manager' },
      },
      'review.asked': { label: 'You are asked about your attendance', email: false },
      'review.recorded': { label: 'Something is put on your attendance record' },
      'warning.yours': { label: 'You are sent a warning, or one is withdrawn' },
      'warning.answered': { label: 'Somebody acknowledges your warning', may: 'manager' },
      'fix.answered': { label: 'Your fix of a day is approved or declined' },
      'day.corrected': { label: 'Somebody corrects your check-in or check-out' },
      'place.asked': {
        label: 'Somebody asks to change their home or office',
        may: { area: 'time', role: 'manager' },
      },
      'place.answered': { label: 'Your new home or office is approved or declined' },
    },
  },
  // Sits under a key with the area's own name, so that a field such as `punch` can't clash with
  // one from another module. The tiles come from the settings of the office, not from those of
  // time.
  boot: call => ({
    time: {
      manages: hasTimeToManage(call),
      attendanceOn: timeSettings(call).attendanceOn,
      punch: punchState(call),
      tiles: call.office.settings.tiles,
    },
  }),
  waits,
  skills: [
    ...leaveSkills,
    ...ownLeaveSkills,
    ...leaveTakenSkills,
    leaveWhy,
    ...moveLeaveSkills,
    ...teamLeaveSkills,
    ...leaveRuleSkills,
    ...decideLeaveSkills,
    ...attendanceSkills,
    ...personDaySkills,
    ...standInSkills,
    notCheckedOut,
    leftEarly,
    ...hoursSkills,
    ...lateRulesSkills,
    ...fixSkills,
    ...calendarSkills,
    ...warningSkills,
    ...approvalSkills,
    askedOfYou,
  ],
  dues: leaveDues,
  // Offers the step to those who may administer time; everybody else gets an empty list. It counts
  // as done once setupDone is saved in the settings, which is also the moment from which a change
  // of the weekly days off no longer refits the first pattern.
  firstSteps: call =>
    isTimeAdmin(call)
      ? [
          {
            id: 'time',
            label: 'Set up time',
            hint: 'Check your working week, kinds of leave and holidays.',
            done: timeSettings(call).setupDone,
            page: 'time.setup',
          },
        ]
      : [],
  opensPaper: requestOfPaper,
  // Tells of today alone, and by approved leave: a request that still waits doesn't make somebody
  // away.
  isOnLeave: (call, personId) => {
    // Kept in one constant and given as both first and last day, so the search covers exactly one
    // day.
    const today = todayBd(call.now)
    return approvedLeave(call, today, today, personId).length > 0
  },
  on: {
    'person.left'(call, { person }) {
      // Leave requests and wishes for another place are separate records with their own approvers,
      // so each has to be closed by itself when somebody leaves. Leaving one out would keep its
      // requests waiting for a person who is gone.
      closeRequestsOf(call, person)
      withdrawWaiting(call, { personId: person })
    },
    'person.moved'(call, { person, before }) {
      // `before` is passed on to both calls, as the person's record alone no longer tells where
      // they were. Approvers of leave and managers who look after places are told separately.
      tellNewApprovers(call, person, before)
      tellNewManagers(call, person, before)
    },
    'people.placed': followPosition,
    'department.ending': endDepartmentHours,
  },
  sample,
  reports: {
    'time.leave': 'Leave',
    'time.attendance.day': 'Attendance',
    'time.attendance.month': 'Month sheet',
    'time.attendance.person': 'Attendance record',
  },
}
