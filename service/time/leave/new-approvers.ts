import { dayBegins, todayBd } from '../../../model/dates'
import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { Fixes } from '../attendance/attendance-records'
import { approversOf, managersOf } from './approvers'
import { approvedLeave, asApproved, type Leave, Leaves } from './leave-records'
import { longAway } from './long-away'

/** What somebody asked for waits for others once they have another manager, who never heard of it. */
export function tellNewApprovers(call: ChangeCall, personId: string, before: string[]) {
  const asked = { personId, status: 'pending' } as const
  const count = call.records(Leaves).find(asked).length + call.records(Fixes).find(asked).length
  if (!count) return
  notify(call, {
    to: approversOf(call, personId, 'time.leave.decide').filter(
      id => id !== personId && !before.includes(id),
    ),
    kind: 'time',
    event: 'leave.asked',
    about: personId,
    text: `${plural(count, 'request')} from ${everyone(call).nameOf(personId)} ${count === 1 ? 'waits' : 'wait'} for you now.`,
    link: 'time.approvals',
  })
}

/** From the day on which somebody's long leave begins, what waits for them waits for others as well. */
export function tellOthersLater(call: ChangeCall, { id, start }: Rec<Leave>) {
  const at = new Date(Math.max(new Date(dayBegins(start)).getTime() + MORNING, call.now.getTime()))
  call.later(awayForLong, id, { at, key: id })
}

const MORNING = 9 * 3_600_000

export const awayForLong = job<string>('time.leave.away', {
  run(call, id) {
    const leave = call.records(Leaves).get(id)
    const { status, personId, end } = (leave && asApproved(leave)) ?? leave ?? {}
    if (status === 'approved' && personId && longAway(call, [personId]).get(personId) === end)
      tellAbove(call, personId)
  },
})

/** Whose managers are away as well has waited for this one. */
function tellAbove(call: ChangeCall, personId: string, below: string[] = []) {
  for (const report of everyone(call).reports.get(personId) ?? []) {
    const before = [...below, ...managersOf(call, report, 'time.leave.decide')]
    tellNewApprovers(call, report, before)
    if (!below.includes(report) && longAway(call, [report]).size) tellAbove(call, report, before)
  }
}

/** Of long leave that an earlier version approved, nobody else was to hear. */
export function tellOfEarlierLeave(call: ChangeCall) {
  const today = todayBd(call.now)
  for (const leave of approvedLeave(call, today, '9999-12-31')) tellOthersLater(call, leave)
}
