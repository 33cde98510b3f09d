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
  checkIsNotForgotten(call, typed, of)
}

/** Whoever deleted their account and works on is taken on anew otherwise, and paid twice. */
function checkIsNotForgotten(call: ReadCall, typed: string, of: string) {
  const names = call.modules.list.flatMap(module => [...(module.forgottenNames?.(call) ?? [])])
  const known = names.find(([id, name]) => id !== of && nameLookOf(name) === nameLookOf(typed))
  if (!known) return
  const [id, name] = known
  refuse(
    `${name} works here already, as “${everyone(call).nameOf(id)}”: they deleted their account. If it’s the same person, open that page and choose Rename everywhere under ⋯ instead.`,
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
