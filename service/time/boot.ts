/*
 * Gathers in one read what the time area needs at the start: rights, holidays, leave types,
 * settings, waiting approvals and the caller's own balances, leave and punch state. It changes
 * nothing.
 */
import { todayBd } from '../../model/dates'
import type { TimeBoot } from '../../model/time/boot'
import type { ReadCall } from '../kernel/call'
import { ownPart } from '../kernel/store/kind'
import { waitingOn } from '../kernel/waits'
import { Attendances } from './attendance/attendance-records'
import { punchState } from './attendance/punch-state'
import { staff } from './calendar'
import { COUNTRIES } from './holidays/government-days'
import { Holidays } from './holidays/holiday-records'
import { balancesOf } from './leave/balances'
import { asApproved, Leaves } from './leave/leave-records'
import { leaveTypes } from './leave/leave-types'
import { leaveViews } from './leave/leave-views'
import { hasTimeToManage, isTimeAdmin } from './rights'
import { timeSettings } from './settings'

export function timeBoot(call: ReadCall): TimeBoot {
  const today = todayBd(call.now)
  // Empty for guests and others who aren't staff now: they get no balances, while `punchState`
  // decides for itself whether there is a day to show.
  const personId = staff(call).some(({ id }) => id === call.me.id) ? call.me.id : ''
  // Holidays reach back to the start of last year: on 2026-12-01 they begin with 2025-01-01.
  return {
    today,
    isAdmin: isTimeAdmin(call),
    canManage: hasTimeToManage(call),
    firstCheckIn: call.records(Attendances).first({}, { by: 'day' })?.day ?? '',
    countries: COUNTRIES,
    holidays: call
      .records(Holidays)
      .find({ day: { from: `${Number(today.slice(0, 4)) - 1}-01-01` } }, { by: 'day' })
      .map(ownPart),
    types: leaveTypes(call),
    settings: timeSettings(call),
    pending: waitingOn(call, 'time.approvals'),
    me: {
      personId,
      balances: personId ? balancesOf(call, personId) : [],
      upcoming: upcomingLeave(call, personId, today),
      punch: punchState(call),
    },
  }
}

/** Of approved leave whose change waits, both: what still holds, and what was asked for in its place. */
function upcomingLeave(call: ReadCall, personId: string, today: string): TimeBoot['me']['upcoming'] {
  const viewOf = leaveViews(call)
  // Searching both ends finds leave that was approved until the 10th and is asked to end on the
  // 3rd. On the 5th the approved version stays in the list, and the filter on `end` drops the
  // other.
  const ahead = { from: today }
  return call
    .records(Leaves)
    .find({
      personId,
      status: { in: ['pending', 'approved'] },
      any: [{ end: ahead }, { 'approved.end': ahead }],
    })
    .flatMap(leave => {
      const before = asApproved(leave)
      // The approved version can't be cancelled from its own row; whether the request can is up to
      // its own view.
      return [...(before ? [{ ...viewOf(before), canCancel: false }] : []), viewOf(leave)]
    })
    .filter(({ end }) => end >= today)
    .sort((one, other) => one.start.localeCompare(other.start))
    .map(({ id, typeName, color, start, end, days, status, canCancel, wasApproved }) => ({
      ...{ id, typeName, color, start, end, days, status, canCancel },
      ...(status === 'pending' && wasApproved && { wasApproved }),
    }))
}
