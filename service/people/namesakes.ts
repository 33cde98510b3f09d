import { groupBy } from '../../model/group-by'
import { hasStarted, isOnStaff } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import { lookOf } from '../kernel/look-of'
import { refuse } from '../kernel/refusal'
import { everyone } from './everyone'
import { People } from './people'

/** Who signs, decides and is paid is read by name: whoever gives a colleague's to somebody else says that they mean it. */
export function checkNamesake(call: ReadCall, typed: string, { isMeant = false, of = '' }) {
  if (isMeant) return
  const colleague = colleaguesByLook(call)
    .get(nameLookOf(typed))
    ?.find(({ id }) => id !== of)
  if (colleague)
    refuse(
      `A colleague is called ${colleague.name} already${colleague.jobTitle && ` (${colleague.jobTitle})`}. People would take one for the other: add a middle name or an initial if you can.`,
      'namesake',
    )
}

/** A list of a hundred new people asks for each of them. */
const colleaguesByLook = keptWhile([People], call =>
  groupBy(
    everyone(call).list.filter(person => isOnStaff(person) && hasStarted(person)),
    ({ name }) => nameLookOf(name),
  ),
)

/** Nobody is told apart by a full stop. */
const nameLookOf = (name: string) => lookOf(name.replace(/[^\p{L}\p{M}\p{N}]/gu, ''))
