/*
 * Copies a department's current rules into personal rules for the members who follow them, leaving
 * the department's own rules as they are.
 */
import { laterOf, todayBd } from '../../../model/dates'
import { dayPlanner } from '../../../model/time/day-plan'
import type { ChangeCall } from '../../kernel/call'
import { everyone } from '../../people'
import { companyCalendar, plannedPerson } from '../calendar'
import { addRule, currentRules } from './pattern-rules'

/** Whoever works the hours of a department that ends goes on with them: nobody decided on others for them. */
export function keepDepartmentHours(call: ChangeCall, department: string) {
  const today = todayBd(call.now)
  const calendar = companyCalendar(call)
  const members = everyone(call).list.filter(({ departmentIds }) => departmentIds.includes(department))
  const own = currentRules(call).filter(({ scope, key }) => scope === 'dept' && key === department)
  for (const rule of own) {
    // Standing and temporary rules are planned apart. Otherwise a temporary rule could hide the
    // standing one beneath it, and the member would keep only the former.
    const isAlike = (other: typeof rule) => Boolean(other.temporary) === Boolean(rule.temporary)
    const { ruleOn } = dayPlanner({ ...calendar, rules: calendar.rules.filter(isAlike) })
    // A rule due to start next month is copied from its own first day, a running one from today.
    const from = laterOf(today, rule.from)
    for (const person of members) {
      // Members whose hours come from some other rule on that day get no copy.
      if (ruleOn(plannedPerson(person), from)?.id !== rule.id) continue
      const { patternId, to, temporary } = rule
      addRule(call, {
        ...{ patternId, scope: 'person', key: person.id, from },
        ...(to && { to }),
        ...(temporary && { temporary }),
      })
    }
  }
}
