import type { ChangeCall } from '../../kernel/call'
import { Items } from './items'

/** Work of somebody who never started is nobody's again. */
export function releaseItems(call: ChangeCall, person: string) {
  const items = call.records(Items)
  for (const { id } of items.find({ assigneeId: person })) items.change(id, { assigneeId: '' })
}
