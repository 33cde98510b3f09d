import type { ChangeCall } from '../../kernel/call'
import { forgetTold } from '../../notify'
import { HeldActions } from '../records'
import { linkTo } from './hold'

/** It quotes what they wrote and changed of themselves, which nobody else may read. */
export function forgetHeldOf(call: ChangeCall, person: string) {
  const records = call.records(HeldActions)
  for (const { id } of records.find({ personId: person })) {
    records.erase(id)
    forgetTold(call, linkTo(id))
  }
}
