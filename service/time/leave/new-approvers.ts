import { groupBy } from '../../../model/group-by'
import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { Fixes } from '../attendance/attendance-records'
import { approversOf } from './approvers'
import { Leaves } from './leave-records'

/** What waited for a manager who leaves waits for others now, who never heard of it. */
export function tellNewApprovers(call: ChangeCall, manager: string) {
  const { byId, nameOf } = everyone(call)
  const status = 'pending'
  const waiting = [...call.records(Leaves).find({ status }), ...call.records(Fixes).find({ status })].filter(
    ({ personId }) => {
      const { managerId, otherManagerIds = [] } = byId.get(personId) ?? {}
      return [managerId, ...otherManagerIds].includes(manager)
    },
  )
  const each = waiting.flatMap(({ personId }) => approversOf(call, personId))
  for (const [to, requests] of groupBy(each, id => id))
    notify(call, {
      to,
      kind: 'time',
      event: 'leave.asked',
      text: `${plural(requests.length, 'request')} that waited for ${nameOf(manager)} ${requests.length === 1 ? 'waits' : 'wait'} for you now.`,
      link: 'time.approvals',
    })
}
