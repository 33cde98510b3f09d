import type { ChangeCall } from '../../kernel/call'
import { eventLink } from '../papers/event-link'
import { Events } from './records'

/** The decision that asked for them doesn't stand any more. */
export function dropFilings(call: ChangeCall, id: string) {
  const event = call.records(Events).need(id)
  if (event.filings.length) call.tell('secretarial.filings.dropped', { event: eventLink(event) })
}
