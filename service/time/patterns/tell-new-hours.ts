import { groupBy } from '../../../model/group-by'
import type { ChangeCall } from '../../kernel/call'
import { companyCalendar, plannedPerson, staff } from '../calendar'
import { checkNightConsent, hoursChanged, patternOn } from './save-pattern'

/**
 * Tells everybody, once, whose hours are others from one of these days on after a change of the rules; answers whom.
 * `planned` is what decides their rules by then.
 */
export function tellNewHours(call: ChangeCall, days: string[], change: () => void, planned = plannedPerson) {
  const inOrder = [...new Set(days)].sort()
  const patternsOn = (day: string, of = plannedPerson) => {
    const { ruleOn } = companyCalendar(call)
    return new Map(staff(call).map(person => [person.id, ruleOn(of(person), day)?.patternId]))
  }
  const before = new Map(inOrder.map(day => [day, patternsOn(day)]))
  change()

  const told = new Set<string>()
  for (const day of inOrder) {
    const moved = [...patternsOn(day, planned)].filter(
      ([id, pattern]) => pattern !== before.get(day)?.get(id) && !told.has(id),
    )
    for (const [patternId, group] of groupBy(moved, ([, pattern]) => pattern)) {
      const people = group.map(([id]) => id)
      for (const id of people) told.add(id)
      if (!patternId) continue
      checkNightConsent(call, people, patternOn(call, patternId, day))
      hoursChanged(call, people, { id: patternId, from: day })
    }
  }
  return [...told]
}
