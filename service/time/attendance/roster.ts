import type { Person } from '../../../model/people/person'
import type { RosterPerson } from '../../../model/time/hours'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { departmentNames } from '../../people'
import { attendees } from './register'

const NO_TEAM = 'No team'
const NO_DEPARTMENT = 'No department'

/** The people the caller may look at in a period, each with the first of their departments when it ended. */
export function rosterOf(
  call: ReadCall,
  from: string,
  to: string,
): { person: Rec<Person>; row: RosterPerson }[] {
  const departments = departmentNames(call, { past: true })
  return attendees(call, from, to).map(person => ({
    person,
    row: {
      id: person.id,
      name: person.name,
      pid: person.id,
      dept: person.departmentIds.map(id => departments.get(id)).find(Boolean) ?? NO_DEPARTMENT,
      team: person.team || NO_TEAM,
    },
  }))
}
