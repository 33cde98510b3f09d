import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { everyone } from '../people'

/** Work is given to people who are here to do it. */
export function checkIsColleague(call: ReadCall, id: string) {
  const person = everyone(call).byId.get(id)
  if (!person || person.removed || person.status === 'Left')
    refuse("Choose somebody who works here. This person has left or isn't in your company.")
}
