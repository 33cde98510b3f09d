import { hasStarted, isOnStaff } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import { lookOf } from '../kernel/look-of'
import { refuse } from '../kernel/refusal'
import { everyone } from './everyone'

/** Who signs, decides and is paid is read by name: whoever gives a colleague's to somebody else says that they mean it. */
export function checkNamesake(call: ReadCall, typed: string, { isMeant = false, of = '' }) {
  if (isMeant) return
  const look = nameLookOf(typed)
  const colleague = everyone(call).list.find(
    person => person.id !== of && isOnStaff(person) && hasStarted(person) && nameLookOf(person.name) === look,
  )
  if (colleague)
    refuse(
      `A colleague is called ${colleague.name} already${colleague.jobTitle && ` (${colleague.jobTitle})`}. People would take one for the other: add a middle name or an initial if you can.`,
      'namesake',
    )
}

/** Nobody is told apart by a full stop. */
const nameLookOf = (name: string) => lookOf(name.replace(/[^\p{L}\p{M}\p{N}]/gu, ''))
