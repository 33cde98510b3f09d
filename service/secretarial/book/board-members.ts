/*
 * Lists today's office holders by name, each once, with the title of their highest office by
 * OFFICE_ROLE_ORDER.
 */
import { todayBd } from '../../../model/dates'
import { OFFICE_ROLE_LABELS, OFFICE_ROLE_ORDER } from '../../../model/secretarial/book'
import type { ReadCall } from '../../kernel/call'
import { BookPeople, Offices } from './records'

/** Who holds an office of the company today, each by the highest of theirs. */
export function boardMembers(call: ReadCall) {
  // Offices count by the day in Bangladesh. One that ends today no longer counts, one that begins
  // today does.
  const today = todayBd(call.now)
  const held = call
    .records(Offices)
    .find()
    .filter(({ from, to }) => from <= today && (!to || to > today))
    .sort((one, other) => OFFICE_ROLE_ORDER.indexOf(one.role) - OFFICE_ROLE_ORDER.indexOf(other.role))
  // A Map keeps the last value set for a key, so the list is reversed to let the highest office
  // win.
  const first = new Map(held.toReversed().map(({ holderId, role }) => [holderId, OFFICE_ROLE_LABELS[role]]))
  return [...first].map(([id, title]) => ({ name: call.records(BookPeople).need(id).name, title }))
}
