import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { StoredEvent } from '../book/records'
import { eventLink } from '../papers/event-link'

/** The law asks the board to meet in each quarter, and the members in each year. */
export function tellOfMeeting(call: ChangeCall, event: Rec<StoredEvent>) {
  const { kind, date } = event
  if (kind === 'board' || kind === 'agm') call.tell('meeting.held', { event: eventLink(event), kind, date })
}
