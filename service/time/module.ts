import { todayBd } from '../../model/dates'
import type { Module } from '../kernel/module'
import { beginTime } from './begin'
import { Holidays } from './holidays/holidays'
import { waitingLeave } from './leave/approvers'
import { closeRequestsOf } from './leave/decide-leave'
import { LeaveAdjustments, Leaves, LeaveTypes } from './leave/leave-records'
import { leaveNotices } from './leave/notices'
import { methods } from './methods'
import { NightConsents, PatternRules, Patterns, PatternVersions } from './patterns/pattern-records'
import { Policy } from './policy'
import { sample } from './sample'
import { SharedBirthdays } from './schedule/marks'
import { Settings } from './settings'

export const time: Module = {
  name: 'time',
  methods,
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
  ],
  begin: beginTime,
  notifies: {
    time: { ...leaveNotices, 'hours.changed': { label: 'Your working hours change' } },
  },
  badges: call => ({ 'time.approvals': waitingLeave(call).length }),
  isOnLeave: (call, personId) => {
    const today = todayBd(call.now)
    return Boolean(
      call
        .records(Leaves)
        .first({ personId, status: 'approved', start: { to: today }, end: { from: today } }),
    )
  },
  on: { 'person.left': (call, { person }) => closeRequestsOf(call, person) },
  sample,
  reports: { 'time.leave': 'Leave' },
}
