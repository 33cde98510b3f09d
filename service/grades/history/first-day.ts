import type { PeopleEvents } from '../../../model/people/events'
import type { ChangeCall } from '../../kernel/call'
import { People } from '../../people'
import { addEntry, entriesOf, GradeEntries } from './entries'
import { paidOn } from './paid-on'

/** Whose first day turns out to be earlier was hired on their grade from then on: without it, those days pay nothing. */
export function followFirstDay(call: ChangeCall, { person, before }: PeopleEvents['person.dated']) {
  const { startDate } = call.records(People).need(person)
  const hired = entriesOf(call, person).find(
    ({ reason, effective }) => reason === 'hire' && startDate < effective && effective <= before,
  )
  if (!startDate || !hired) return
  const { pay, isReplaced } = paidOn(call)(person, hired.effective)
  // other pay was set in Salary since: that stands, and so does what the grade paid until then
  if (isReplaced) return
  const { id, rev: _rev, seq: _seq, ...entry } = hired
  const why = 'Their first day was earlier'
  const removed = { by: call.me.id, at: call.now.toISOString(), why }
  call.records(GradeEntries).change(id, { removed }, why)
  addEntry(call, { ...entry, ...(entry.gross !== null && pay), effective: startDate })
}
