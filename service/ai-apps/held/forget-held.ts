import type { ChangeCall } from '../../kernel/call'
import { forgetTold } from '../../notify'
import { HeldActions } from '../records'
import { linkTo } from './hold'

/** It quotes what they wrote and changed of themselves, which nobody else may read. */
export function forgetHeldOf(call: ChangeCall, person: string) {
  for (const { id } of call.records(HeldActions).find({ personId: person })) forgetHeld(call, id)
}

export function forgetHeld(call: ChangeCall, id: string) {
  call.records(HeldActions).erase(id)
  forgetTold(call, linkTo(id))
}
