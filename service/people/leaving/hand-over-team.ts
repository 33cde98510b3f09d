/*
 * Moves the people who report to one person over to another. Handing over takes only those who
 * still work here and goes through updatePerson for each of them. Passing on starts from the full
 * list of reports, also those who left, and writes the records itself. Both look at the main
 * manager and the other managers separately, as somebody can have the same person in either place.
 */
import type { Person } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone, managersOf } from '../everyone'
import { People } from '../people'
import { updatePerson } from '../profile/update-person'

/** Who reports to somebody and still works here. */
export function teamOf(call: ReadCall, manager: string) {
  const { byId, reports } = everyone(call)
  return (reports.get(manager) ?? []).filter(id => {
    const person = byId.get(id)
    return person && !person.removed && person.status !== 'Left'
  })
}

/** Their people report to somebody else from today on. One of them may be who takes over. */
export function handOverTeam(call: ChangeCall, from: string, to: string) {
  const leaver = call.records(People).need(from)
  const team = teamOf(call, from)
  if (team.includes(call.me.id) && call.me.role !== 'owner')
    refuse(
      'You report to them yourself. An owner or another People admin can hand over this team.',
      'forbidden',
    )
  // A successor from the team can't report to themselves, so they get the leaver's own manager. If
  // T reports to A, and R takes over from T, R then reports to A and the others to R.
  if (team.includes(to)) replaceManager(call, to, from, leaver.managerId)
  for (const id of team) if (id !== to) replaceManager(call, id, from, to)
}

/** Who was to report to somebody who never came, or never was, reports to the next above them. */
export function passOnTeam(call: ChangeCall, { id: from, managerId: above }: Rec<Person>) {
  const people = call.records(People)
  for (const id of everyone(call).reports.get(from) ?? []) {
    const person = people.need(id)
    const { managerId, otherManagerIds } = person
    people.change(id, {
      managerId: managerId === from ? above : managerId,
      otherManagerIds: otherManagerIds.filter(other => other !== from),
    })
    call.tell('person.moved', { person: id, before: managersOf(person) })
  }
}

function replaceManager(call: ChangeCall, id: string, from: string, to: string) {
  const { managerId, otherManagerIds } = call.records(People).need(id)
  // Where `to` already stood among the others, the set keeps it once. An empty `to`, from a leaver
  // without a manager, drops out, and so does whoever is the main manager now.
  const others = otherManagerIds.map(other => (other === from ? to : other))
  const main = managerId === from ? to : managerId
  updatePerson(call, id, {
    ...(managerId === from && { reportsTo: to }),
    ...(otherManagerIds.includes(from) && {
      alsoReportsTo: [...new Set(others)].filter(other => other && other !== main).join(', '),
    }),
  })
}
