import type { BookTask } from '../../../model/secretarial/book'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { eventLink } from '../papers/event-link'
import { Events } from './records'

/** What decisions asked to file, the earliest first. */
export const filingTasks = (call: ReadCall): BookTask[] =>
  call
    .records(Events)
    .find()
    .flatMap(({ id, status, filings }) =>
      filings.map(({ title, due }, place) => ({
        id: `${id}.${place}`,
        title,
        due,
        status: status === 'undone' || status === 'void' ? 'Not needed' : 'To do',
      })),
    )
    .sort((one, other) => one.due.localeCompare(other.due))

/** The decision that asked for them doesn't stand any more. */
export function dropFilings(call: ChangeCall, id: string) {
  const event = call.records(Events).need(id)
  if (event.filings.length) call.tell('secretarial.filings.dropped', { event: eventLink(event) })
}
