/*
 * Reads the raises of a period once, groups them by person and then walks everybody, so that
 * people without a raise are listed too.
 */
import { todayBd } from '../../../model/dates'
import { GRADE_REASONS, isRaise, type PersonRaises } from '../../../model/grades/person-grade'
import { groupBy } from '../../../model/group-by'
import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { codeOf } from '../frameworks/frameworks'
import { gradeRightsOver } from '../rights'
import { GradeEntries } from './entries'
import { paidOn } from './paid-on'

/** Who got a raise or a promotion between two days, however it came to be recorded, and who got none. */
export function listRaises(call: ReadCall, from: string, to: string): PersonRaises[] {
  const { list, nameOf } = everyone(call)
  const rightsOver = gradeRightsOver(call)
  // Serves to check raises still ahead: one to 48,000 is kept only if pay on its day still comes
  // to 48,000. One without an amount has nothing to compare and is kept.
  const paidFrom = paidOn(call)
  const today = todayBd(call.now)
  // what is still to come may have been replaced by other pay
  const counts = ({
    personId,
    effective,
    gross,
  }: {
    personId: string
    effective: string
    gross: number | null
  }) => effective <= today || gross === null || gross === paidFrom(personId, effective).pay?.gross
  const entries = call
    .records(GradeEntries)
    .find({ effective: { from, to } }, { by: 'effective', down: true })
    .filter(entry => !entry.removed && isRaise(entry) && counts(entry))
  const byPerson = groupBy(entries, ({ personId }) => personId)
  return list.flatMap(person => {
    const { id, startDate, role } = person
    const raises = byPerson.get(id) ?? []
    // Needed only for those without a raise: who has left stays listed for a raise in the period,
    // while a guest or somebody yet to start is otherwise passed over.
    const isHere = isOnStaff(person) && hasStarted(person) && role !== 'guest'
    // Without the right to see them a person is left out entirely, not shown as having no raise.
    if (!rightsOver(id).see || !(raises.length || isHere)) return []
    return {
      ...{ id, name: nameOf(id), startDate },
      raises: raises.map(({ reason, framework, level, effective }) => ({
        ...{ reason, reasonLabel: GRADE_REASONS[reason], effective },
        level: codeOf(call, framework, level),
      })),
    }
  })
}
