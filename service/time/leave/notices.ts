/*
 * Builds the notices about one leave: one to those who may decide on it, one to the person who
 * asked. Both take their wording from the same leave text and link to the leave by its id. They
 * are only returned here, so the caller has to send them.
 */
import { dayRangeText } from '../../../model/dates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Module } from '../../kernel/module'
import type { Rec } from '../../kernel/store/kind'
import type { Notice } from '../../notify'
import { everyone } from '../../people'
import { approversOf } from './approvers'
import { longInARow } from './in-a-row'
import { type Leave, LeaveTypes } from './leave-records'

/**
 * The keys are the `event` values of the notices below and of `tellNewApprovers`, so they have to
 * change together.
 */
export const leaveNotices: NonNullable<Module['notifies']>['time'] = {
  'leave.asked': { label: 'Somebody asks you for leave', may: { area: 'time', role: 'manager' } },
  'leave.changed': {
    label: 'Leave in your team changes or is cancelled',
    may: { area: 'time', role: 'manager' },
  },
  'leave.answered': { label: 'Your leave is approved, declined or changed' },
}

/** "casual leave, Sun 4 – Tue 6 Jan" */
export const leaveText = (call: ReadCall, { typeId, start, end }: Leave) =>
  `${call.records(LeaveTypes).need(typeId).name.toLowerCase()}, ${dayRangeText(start, end)}`

export function toApprovers(call: ChangeCall, leave: Rec<Leave>, does: string, asks = false): Notice {
  // Unless `asks` is set, `type` and `long` are false, and the text ends at its full stop.
  const type = asks && call.records(LeaveTypes).need(leave.typeId)
  const long = type && longInARow(call, leave, type)
  return {
    to: approversOf(call, leave.personId, 'time.leave.decide'),
    kind: 'time',
    event: asks ? 'leave.asked' : 'leave.changed',
    text: `${everyone(call).nameOf(leave.personId)} ${does} ${leaveText(call, leave)}.${long ? ` ${long}` : ''}`,
    link: `time.leave?id=${leave.id}`,
    ...(asks && {
      buttons: { approve: ['time.leave.decide', leave.id, 'approve', '', { seen: leave.rev }] },
    }),
  }
}

/**
 * `outcome` continues the sentence after a comma and brings its own full stop, unlike `does`
 * above.
 */
export function toAsker(call: ChangeCall, leave: Rec<Leave>, outcome: string): Notice {
  return {
    to: leave.personId,
    kind: 'time',
    event: 'leave.answered',
    text: `Your ${leaveText(call, leave)}, ${outcome}`,
    link: `time.leave?id=${leave.id}`,
  }
}
