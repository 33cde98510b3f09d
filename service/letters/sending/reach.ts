import type { Recipients } from '../../../model/letters/sending'
import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { departmentNames, everyone, reachOf } from '../../people'
import { area, isLetterAdmin } from '../rights'
import { Copies, type Copy, type IssuedDocument } from './issued-documents'

/** Whom the caller may send something to: everybody, or for managers those they answer for. */
export function recipientsFor(call: ReadCall): Recipients {
  const { list, nameOf } = everyone(call)
  const departments = departmentNames(call)
  const reach = reachOf(call, area)
  const reached = reach && new Set(reach.in.filter(id => id !== call.me.id))
  const people = list
    .filter(person => isOnStaff(person) && hasStarted(person) && person.role !== 'guest')
    .filter(({ id }) => !reached || reached.has(id))
    .map(({ id, jobTitle, departmentIds }) => ({
      id,
      name: nameOf(id),
      title: jobTitle,
      teams: departmentIds.flatMap(department => departments.get(department) ?? []),
    }))
  if (!people.length) refuse('Nobody reports to you yet.', 'forbidden')
  return { people, teams: [...new Set(people.flatMap(({ teams }) => teams))].sort() }
}

/** Whether the caller decides what becomes of it: it is theirs, or they answer for all that was issued. */
export const managesSending = (call: ReadCall, { by }: Pick<IssuedDocument, 'by'>) =>
  by === call.me.id || isLetterAdmin(call)

/** The copies that the caller follows: of what somebody else sent to all, those of the people they answer for. */
export const followedCopies = (call: ReadCall, issued: Rec<IssuedDocument>): Where<Copy> => ({
  document: issued.id,
  ...(!managesSending(call, issued) && { personId: reachOf(call, area) }),
})

/** Those of them that still wait for somebody: whoever left reads theirs no more. */
export function openCopies(call: ReadCall, issued: Rec<IssuedDocument>) {
  const { byId } = everyone(call)
  return call
    .records(Copies)
    .find({ ...followedCopies(call, issued), isDone: false })
    .filter(({ personId }) => isOnStaff(byId.get(personId) ?? GONE))
}

const GONE = { status: 'Left' } as const
