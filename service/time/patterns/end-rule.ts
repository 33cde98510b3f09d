import { addDays, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { companyCalendar, plannedPerson, staff } from '../calendar'
import { PatternRules } from './pattern-records'
import { checkReachesOthers, hoursChanged } from './save-pattern'

/** A rule that hasn't begun by its last day was never in force. */
export function endRule(call: ChangeCall, id: string, lastDay: string) {
  const rule = call.records(PatternRules).need(id)
  if (rule.scope === 'company' && !rule.temporary) refuse('Everyone needs a pattern to fall back on.')
  if (lastDay < addDays(todayBd(call.now), -1)) refuse('Days that are over keep the hours they had.')
  const next = [addDays(lastDay, 1), rule.from].sort().at(-1) as string
  const ruleOfEach = () => {
    const { ruleOn } = companyCalendar(call)
    return staff(call).map(person => ({ id: person.id, rule: ruleOn(plannedPerson(person), next) }))
  }
  const concerned = new Set(
    ruleOfEach().flatMap(({ id: person, rule: now }) => (now?.id === id ? person : [])),
  )
  checkReachesOthers(call, [...concerned])
  if (lastDay < rule.from) call.records(PatternRules).remove(id)
  else call.records(PatternRules).change(id, { to: lastDay })
  const moved = ruleOfEach().filter(({ id: person }) => concerned.has(person))
  for (const [patternId, people] of groupBy(moved, ({ rule: now }) => now?.patternId))
    if (patternId)
      hoursChanged(
        call,
        people.map(({ id: person }) => person),
        { id: patternId, from: next },
      )
}
