/*
 * Settles what becomes of a department's rules when it goes: from tomorrow they move to the
 * department that takes its people, or each ends today. The write is passed to tellNewHours as a
 * callback, with the days on which hours can differ and a view of each person as placed
 * afterwards.
 */
import { addDays, todayBd } from '../../../model/dates'
import type { Events } from '../../../model/events'
import type { ChangeCall } from '../../kernel/call'
import { plannedPerson } from '../calendar'
import { endOn, firstDayWithout } from './end-rule'
import { PatternRules } from './pattern-records'
import { moveDepartmentRules } from './pattern-rules'
import { tellNewHours } from './tell-new-hours'

/** A department's hours end with the day on which it goes, or go along into the one that takes its people. */
export function endDepartmentHours(call: ChangeCall, { department, into }: Events['department.ending']) {
  const today = todayBd(call.now)
  const tomorrow = addDays(today, 1)
  // Rules that are over stay out, because endOn would otherwise push their last day forward to
  // today.
  const rulesOf = (key: string) =>
    call
      .records(PatternRules)
      .find({ scope: 'dept', key })
      .filter(({ to }) => !to || to >= today)
  const rules = rulesOf(department)
  // Worked out before the callback changes the rules. With today 10 June, a running rule gives 11
  // June and one due to start on 20 June gives 20 June.
  const days = [...rules, ...(into ? rulesOf(into) : [])].map(rule => firstDayWithout(rule, today))
  tellNewHours(
    call,
    [tomorrow, ...days],
    () => {
      if (into) moveDepartmentRules(call, department, into, tomorrow)
      else for (const rule of rules) endOn(call, rule, today)
    },
    person => {
      const planned = plannedPerson(person)
      if (!person.departmentIds.includes(department)) return planned
      // Somebody in A and B, when A goes into C, is planned as in B and C; without a successor, as
      // in B alone.
      const others = person.departmentIds.filter(id => id !== department)
      return { ...planned, positions: { ...person, departmentIds: into ? [...others, into] : others } }
    },
  )
}
