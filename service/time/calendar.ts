import { hasWorkedHere, type Person } from '../../model/people/person'
import { remembered } from '../../model/remembered'
import { dayPlanner, type PlannedPerson } from '../../model/time/day-plan'
import { isOpen, type Works } from '../../model/time/leave'
import { companyWeekStart } from '../../model/time/work-week'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import type { Rec } from '../kernel/store/kind'
import { everyone } from '../people'
import { Holidays } from './holidays/holiday-records'
import { PatternRules, PatternVersions } from './patterns/pattern-records'
import { Settings, timeSettings } from './settings'

/** What decides everybody's days: the company's closed days and the patterns given to people. */
export const companyCalendar = keptWhile([PatternRules, PatternVersions, Holidays, Settings], call => {
  const { weeklyOff, formerWeeks } = timeSettings(call)
  const calendar = {
    rules: call.records(PatternRules).find(),
    versions: call.records(PatternVersions).find(),
    holidays: call.records(Holidays).find({}, { by: 'day' }),
    weeklyOff,
    formerWeeks,
  }
  return {
    ...calendar,
    ...dayPlanner(calendar),
    weekStart: remembered((day: string) => companyWeekStart(calendar, day)),
  }
})

/**
 * On which days each person works, but for leave, and which leave therefore costs: also a closed weekday on which their
 * own hours fall. Hours owed by the week may fall on any open day of the company.
 */
export function workdays(call: ReadCall) {
  const { byId } = everyone(call)
  const calendar = companyCalendar(call)
  return (personId: string): Works => {
    const person = byId.get(personId)
    const planned = person && plannedPerson(person)
    return day => {
      const { state } = planned ? calendar.plannedDay(planned, day) : { state: 'free' }
      return state === 'work' || (state === 'free' && isOpen(day, calendar))
    }
  }
}

export function plannedPerson(person: Readonly<Rec<Person>>): PlannedPerson {
  const { id, startDate, lastDay, formerStays } = person
  return { id, positions: person, start: startDate, end: lastDay, earlier: formerStays }
}

/** Everybody who works here now, by name; guests only look in from outside. */
export const staff = (call: ReadCall) => everStaff(call).filter(({ status }) => status !== 'Left')

/** The same with those who were still here on a day: what they did until then is paid and looked up later. */
export const staffSince = (call: ReadCall, day: string) =>
  everStaff(call).filter(({ status, lastDay }) => status !== 'Left' || lastDay >= day)

const everStaff = (call: ReadCall) =>
  everyone(call).ever.filter(person => hasWorkedHere(person) && person.role !== 'guest')
