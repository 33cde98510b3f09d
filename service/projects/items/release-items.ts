import type { ChangeCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { type Item, Items } from './items'

/** Work of somebody who never started, or who is gone, is nobody's again. */
export function releaseItems(call: ChangeCall, person: string, where: Where<Item> = {}) {
  const items = call.records(Items)
  for (const { id } of items.find({ ...where, assigneeId: person })) items.change(id, { assigneeId: '' })
}
