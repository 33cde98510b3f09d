import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { isComplianceStaff } from '../rights'
import { Tasks } from '../tasks/task-records'
import type { Request } from './request-records'

/** Who asked, or whoever has the task once they are gone. */
export function hearsOf(call: ReadCall, { by, task }: Request) {
  const asker = everyone(call).byId.get(by)
  return asker && isComplianceStaff(call, asker) ? by : call.records(Tasks).need(task).owner
}
