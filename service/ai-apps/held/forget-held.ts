import type { ChangeCall } from '../../kernel/call'
import { HeldActions } from '../records'

/** It quotes what they wrote and changed of themselves, which nobody else may read. */
export function forgetHeldOf(call: ChangeCall, person: string) {
  const records = call.records(HeldActions)
  for (const { id } of records.find({ personId: person })) records.erase(id)
}
