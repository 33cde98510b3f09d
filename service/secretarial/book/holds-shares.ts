import type { ReadCall } from '../../kernel/call'
import { BookPeople, Events, Holdings } from './records'

/** Whether somebody has written anything into the company book. */
export const holdsShares = (call: ReadCall) =>
  Boolean(
    call.records(BookPeople).first({}) ?? call.records(Holdings).first({}) ?? call.records(Events).first({}),
  )
