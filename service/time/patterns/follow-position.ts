/*
 * Compares the pattern people had in their former position with the one their present position
 * gives them today, and passes on those whose pattern differs. No rule is written here, because
 * the same rules are simply asked about both positions.
 */
import { todayBd } from '../../../model/dates'
import type { Events } from '../../../model/events'
import { groupBy } from '../../../model/group-by'
import type { ChangeCall } from '../../kernel/call'
import { companyCalendar, plannedPerson, staff } from '../calendar'
import { checkNightConsent, hoursChanged, patternOn } from './save-pattern'

/** Who comes into a department, a team or a job with other hours has them from today on. */
export function followPosition(call: ChangeCall, { before: people }: Events['people.placed']) {
  const today = todayBd(call.now)
  const { ruleOn } = companyCalendar(call)
  const former = new Map(people.map(person => [person.id, person]))
  const moved = staff(call).flatMap(person => {
    const was = former.get(person.id)
    if (!was) return []
    // Patterns are compared, not rules: moving between two departments that share one pattern
    // changes nothing.
    const [before, pattern] = [was, person].map(one => ruleOn(plannedPerson(one), today)?.patternId)
    return pattern && pattern !== before ? { id: person.id, pattern } : []
  })
  for (const [pattern, group] of groupBy(moved, ({ pattern }) => pattern)) {
    const ids = group.map(({ id }) => id)
    // Consent is checked before hoursChanged runs for the group.
    checkNightConsent(call, ids, patternOn(call, pattern, today))
    hoursChanged(call, ids, { id: pattern, from: today })
  }
}
