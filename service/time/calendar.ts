import { hasStarted, type Person } from '../../model/people/person'
import { dayPlanner, type PlannedPerson } from '../../model/time/day-plan'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import type { Rec } from '../kernel/store/kind'
import { everyone } from '../people'
import { Holidays } from './holidays/holidays'
import { PatternRules, PatternVersions } from './patterns/pattern-records'
import { timeSettings } from './settings'

/** What decides everybody's days: the company's closed days and the patterns given to people. */
export const companyCalendar = keptWhile(['time', 'people'], call => {
  const calendar = {
    rules: call.records(PatternRules).find(),
    versions: call.records(PatternVersions).find(),
    holidays: call.records(Holidays).find({}, { by: 'day' }),
    weeklyOff: timeSettings(call).weeklyOff,
  }
  return { ...calendar, ...dayPlanner(calendar) }
})

export function plannedPerson(person: Readonly<Rec<Person>>): PlannedPerson {
  const { id, team, departmentIds, jobTitle, employmentType, startDate, lastDay, formerStays } = person
  return {
    id,
    team,
    depts: departmentIds,
    title: jobTitle,
    type: employmentType,
    start: startDate,
    end: lastDay,
    earlier: formerStays,
  }
}

/** Everybody who works here now, by name; guests only look in from outside. */
export const staff = (call: ReadCall) =>
  everyone(call).list.filter(
    person => hasStarted(person) && person.status !== 'Left' && person.role !== 'guest',
  )
