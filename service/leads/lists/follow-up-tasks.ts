import type { MyWorkTask } from '../../../model/projects/my-work'
import type { ReadCall } from '../../kernel/call'
import { Leads } from '../leads'

/**
 * Whom the caller agreed to call back, or to ask again; the rest of their calls is planned in Leads. Badges count these
 * every minute, and sellers may have thousands: reading the leads whole takes four times as long.
 */
export const followUpTasks = (call: ReadCall): MyWorkTask[] =>
  call
    .seen(Leads)
    .pick({ owner: call.me.id, closed: false, followUp: { from: '1' } }, ['name', 'biz', 'doBy'])
    .sort(([, , , one], [, , , other]) => (one < other ? -1 : 1))
    .map(([id, name, biz, doBy]) => ({
      ...{ source: 'leads', id, title: `Follow up with ${[name, biz].filter(Boolean).join(', ')}` },
      // once a lead is reopened, that is later than the time on which they agreed
      ...{ due: doBy.slice(0, 10), when: doBy.endsWith('T00:00:00') ? '' : `${doBy}+06:00` },
      ...{ status: 'Follow-up', page: 'leads.lead', params: { id } },
    }))
