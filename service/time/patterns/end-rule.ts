import { addDays, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { companyCalendar, plannedPerson, staff } from '../calendar'
import { type MadeRule, PatternRules } from './pattern-records'
import { checkReachesOthers, hoursChanged } from './save-pattern'

/** A rule that hasn't begun by its last day was never in force. */
export function endRule(call: ChangeCall, id: string, lastDay: string) {
  const rule = call.records(PatternRules).need(id)
  if (rule.scope === 'company' && !rule.temporary) refuse('Everyone needs a pattern to fall back on.')
  if (lastDay < addDays(todayBd(call.now), -1)) refuse('Days that are over keep the hours they had.')
  checkReachesOthers(call, end(call, [rule], lastDay))
}

/** With a department that goes, its hours do, and its people are told once which they have from then on. */
export function endDepartmentRules(call: ChangeCall, department: string) {
  const today = todayBd(call.now)
  const rules = call
    .records(PatternRules)
    .find({ scope: 'dept', key: department })
    .filter(({ to }) => !to || to >= today)
  end(call, rules, addDays(today, -1))
}

/** Answers whom it concerns. */
function end(call: ChangeCall, rules: Rec<MadeRule>[], lastDay: string) {
  const ruleOfEach = (day: string) => {
    const { ruleOn } = companyCalendar(call)
    return staff(call).map(person => ({ id: person.id, rule: ruleOn(plannedPerson(person), day) }))
  }
  const ended = new Set(rules.map(({ id }) => id))
  const changes = [...new Set(rules.map(({ from }) => (from > lastDay ? from : addDays(lastDay, 1))))]
    .sort()
    .map(day => ({
      day,
      people: ruleOfEach(day).flatMap(({ id, rule }) => (rule && ended.has(rule.id) ? id : [])),
    }))
  for (const { id, from } of rules)
    if (lastDay < from) call.records(PatternRules).remove(id)
    else call.records(PatternRules).change(id, { to: lastDay })

  const concerned = new Set<string>()
  for (const { day, people } of changes) {
    const moved = new Set(people.filter(id => !concerned.has(id)))
    for (const id of moved) concerned.add(id)
    const now = ruleOfEach(day).filter(({ id }) => moved.has(id))
    for (const [patternId, group] of groupBy(now, ({ rule }) => rule?.patternId))
      if (patternId)
        hoursChanged(
          call,
          group.map(({ id }) => id),
          { id: patternId, from: day },
        )
  }
  return [...concerned]
}
