import type { ReadCall } from '../../kernel/call'
import { isOptedOut } from '../do-not-contact'
import type { Reachable } from '../people/reachable'
import type { StoredRun } from './runs'

/** Why nothing more is to go out to somebody; empty while it may. */
export function whyOver(call: ReadCall, { calls }: Pick<StoredRun, 'calls'>, person: Reachable | undefined) {
  if (!person) return 'removed'
  if (person.over) return person.over
  if (person.calls > calls) return 'called_by_your_team'
  return isOptedOut(call, [person.phone, person.email]) ? 'do_not_contact' : ''
}
