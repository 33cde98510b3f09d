import type { ChangeCall } from '../../kernel/call'
import { People } from '../people'

/** On the word of a letter that its person got; what is counted from that day follows. */
export function setProbationEnd(call: ChangeCall, person: string, probationEnd: string) {
  const people = call.records(People)
  const { startDate, probationEnd: before } = people.need(person)
  if (before === probationEnd) return
  people.change(person, { probationEnd })
  call.tell('person.dated', { person, before: startDate })
}
