import { dayBegins } from '../../../model/dates'
import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { Fixes } from '../attendance/attendance-records'
import { approversOf, managersOf } from './approvers'
import { type Leave, Leaves } from './leave-records'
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
export function tellOthersLater(call: ChangeCall, { id, personId, start }: Rec<Leave>) {
  if (!everyone(call).reports.get(personId)?.length) return
  const at = new Date(Math.max(new Date(dayBegins(start)).getTime() + MORNING, call.now.getTime()))
  call.later(awayForLong, id, { at, key: id })
}

const MORNING = 9 * 3_600_000

export const awayForLong = job<string>('time.leave.away', {
  run(call, id) {
    const { personId = '', end } = call.records(Leaves).get(id) ?? {}
    if (!end || longAway(call, [personId]).get(personId) !== end) return
    for (const report of everyone(call).reports.get(personId) ?? [])
      tellNewApprovers(call, report, managersOf(call, report, 'time.leave.decide'))
  },
})
