import { addDays, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { companyCalendar, plannedPerson, staff } from '../calendar'
import { type MadeRule, PatternRules } from './pattern-records'
import { currentRules } from './pattern-rules'
import { checkReachesOthers, hoursChanged } from './save-pattern'

/** A rule that hasn't begun by its last day was never in force. */
export function endRule(call: ChangeCall, id: string, lastDay: string) {
  const rule = call.records(PatternRules).need(id)
  if (rule.scope === 'company' && !rule.temporary) refuse('Everyone needs a pattern to fall back on.')
  if (lastDay < addDays(todayBd(call.now), -1)) refuse('Days that are over keep the hours they had.')
  checkReachesOthers(call, end(call, rule, lastDay))
}

/** With a department that goes, its hours do, and its people are told which they have from today on. */
export function endDepartmentRules(call: ChangeCall, department: string) {
  const yesterday = addDays(todayBd(call.now), -1)
  const rules = currentRules(call).filter(({ scope, key }) => scope === 'dept' && key === department)
  // what lasts first: whoever has temporary hours today hears of their new ones once
  for (const rule of rules.toSorted(
    (one, other) => Number(one.temporary ?? 0) - Number(other.temporary ?? 0),
  ))
    end(call, rule, yesterday)
}

/** Answers whom it concerns. */
function end(call: ChangeCall, { id, ...rule }: Rec<MadeRule>, lastDay: string) {
  const next = [addDays(lastDay, 1), rule.from].sort().at(-1) as string
  const ruleOfEach = () => {
    const { ruleOn } = companyCalendar(call)
    return staff(call).map(person => ({ id: person.id, rule: ruleOn(plannedPerson(person), next) }))
  }
  const concerned = new Set(
    ruleOfEach().flatMap(({ id: person, rule: now }) => (now?.id === id ? person : [])),
  )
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
  return [...concerned]
}
