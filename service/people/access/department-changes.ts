/*
 * Lists departments with their people, and saves, fills, merges or removes them. Membership is
 * kept in each person's departmentIds and not on the department, so setMembers and
 * removeDepartment write people's records, while saveDepartment writes only a name and a head.
 * Changes of membership are announced through call.tell.
 */
import { todayBd } from '../../../model/dates'
import type { Department } from '../../../model/people/access-page'
import { isOnStaff } from '../../../model/people/person'
import { normText } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { Departments, departments } from '../departments'
import { everyone } from '../everyone'
import { People } from '../people'
import { tidyName } from '../tidy-name'

export function departmentList(call: ReadCall): Department[] {
  const { list, nameOf } = everyone(call)
  const teamOf = call.modules.list.find(module => module.teamOfDepartment)?.teamOfDepartment?.(call)
  return departments(call).map(({ id, name, headId }) => {
    // Members may include people who aren't on staff, whom the people count leaves out: of 5 with
    // 2 gone, people is 3 and members has 5 ids.
    const members = list.filter(({ departmentIds }) => departmentIds.includes(id))
    const head = list.find(person => person.id === headId && isOnStaff(person))?.id ?? ''
    return {
      id,
      name,
      headId: head,
      headName: nameOf(head),
      people: members.filter(isOnStaff).length,
      members: members.map(person => person.id),
      teamName: teamOf?.(id) ?? '',
    }
  })
}

export function saveDepartment(
  call: ChangeCall,
  { id, headId, ...typed }: { id?: string; name: string; headId: string },
) {
  const name = tidyName(typed.name, 60)
  if (headId) call.records(People).need(headId)
  // The department's own record is passed over, so it can be saved again under the same name with
  // another head.
  const taken = departments(call).find(other => other.id !== id && normText(other.name) === normText(name))
  if (taken) refuse(`There is already a department called ${taken.name}.`)
  if (id) call.records(Departments).change(id, { name, headId })
  else call.records(Departments).add({ name, headId })
}

/**
 * Makes exactly these people its members; the other departments they are in stay. With those who were `seen` in it, only
 * who was ticked or unticked since moves: two owners may have the list open.
 */
export function setMembers(call: ChangeCall, id: string, members: string[], seen?: string[]) {
  checkIsThere(call, id)
  const [ticked, before] = [new Set(members), seen && new Set(seen)]
  // Say A and B were seen and A and C are ticked, while somebody else took A out and put D in. B
  // leaves and C joins; A stays out and D stays in, because their ticks didn't change. Without
  // seen, whoever differs from the ticks moves.
  const moving = everyone(call).list.filter(person => {
    const belongs = ticked.has(person.id)
    return person.departmentIds.includes(id) !== belongs && before?.has(person.id) !== belongs
  })
  for (const { id: person, departmentIds } of moving)
    call.records(People).change(person, {
      departmentIds: ticked.has(person)
        ? [...departmentIds, id]
        : departmentIds.filter(department => department !== id),
    })
  call.tell('people.placed', { before: moving })
}

/** Takes a department away; its people go into another one when there is one to merge into. */
export function removeDepartment(call: ChangeCall, id: string, into?: string) {
  if (into === id) refuse('Choose another department to merge into.')
  for (const department of into ? [id, into] : [id]) checkIsThere(call, department)
  // Told before anybody is moved, while departmentIds still show who is in the department.
  call.tell('department.ending', { department: id, into })
  const members = [...everyone(call).byId.values()].filter(({ departmentIds }) => departmentIds.includes(id))
  for (const { id: person, departmentIds } of members) {
    // Takes out into as well before it is added back, so somebody in both departments ends up with
    // it once.
    const others = departmentIds.filter(department => department !== id && department !== into)
    call.records(People).change(person, { departmentIds: into ? [...others, into] : others })
  }
  call.records(Departments).change(id, { removed: true, removedOn: todayBd(call.now) })
  if (into) call.tell('department.merged', { department: id, into })
  else call.tell('department.removed', { department: id, people: members.map(person => person.id) })
}

function checkIsThere(call: ReadCall, id: string) {
  if (!departments(call).some(department => department.id === id)) refuseUnseen()
}
