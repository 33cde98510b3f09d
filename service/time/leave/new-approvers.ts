import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { Fixes } from '../attendance/attendance-records'
import { approversOf } from './approvers'
import { Leaves } from './leave-records'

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
