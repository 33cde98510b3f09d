import type { PeopleEvents } from '../../../model/people/events'
import type { ChangeCall } from '../../kernel/call'
import { People } from '../../people'
import { correctEntry, entriesOf } from './entries'

/**
 * Whose first day turns out to be earlier was hired on their grade from then on: without it, those days pay nothing. So was
 * who had none yet when their grade was put down for a day.
 */
export function followFirstDay(call: ChangeCall, { person, before }: PeopleEvents['person.dated']) {
  const { startDate, joining } = call.records(People).need(person)
  const letIn = joining.approvedAt ? new Date(joining.approvedAt).toISOString() : ''
  const hired = entriesOf(call, person).find(
    ({ reason, effective, at }) =>
      reason === 'hire' && startDate < effective && (before ? effective <= before : at <= letIn),
  )
  // decided when it was: pay that was set in Salary since stands
  if (startDate && hired) correctEntry(call, hired, { effective: startDate }, 'Their first day was earlier')
}
