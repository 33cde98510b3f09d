import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { everyone } from '../people'

/** Work is given to people who are here to do it. */
export function checkIsColleague(call: ReadCall, id: string) {
  if (!isColleague(call, id))
    refuse("Choose somebody who works here. This person has left or isn't in your company.")
}

export function isColleague(call: ReadCall, id: string) {
  const person = everyone(call).byId.get(id)
  return !!person && !person.removed && person.status !== 'Left'
}
