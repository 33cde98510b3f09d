import { hasStarted, hasWorkedHere, type Person, wasGuestOn } from '../../model/people/person'
import { remembered } from '../../model/remembered'
import { type DayPlan, dayPlanner, isFree, type PlannedPerson } from '../../model/time/day-plan'
import { isOpen, type Works } from '../../model/time/leave'
import { weeklyMinutes } from '../../model/time/pattern-arithmetic'
import {
  companyWeek,
  companyWeekStart,
  isClosedWeekday,
  sharingDays,
  type WorkWeeks,
} from '../../model/time/work-week'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import type { Kind } from '../kernel/store/kind'
import { Departments, everyone } from '../people'
import { Holidays } from './holidays/holiday-records'
import { PatternRules, PatternVersions } from './patterns/pattern-records'
import { Settings, timeSettings } from './settings'

export const OF_CALENDAR: Kind[] = [PatternRules, PatternVersions, Holidays, Settings, Departments]

/** What decides everybody's days: the company's closed days and the patterns given to people. */
export const companyCalendar = keptWhile(OF_CALENDAR, call => {
  const { weeklyOff, formerWeeks } = timeSettings(call)
  const calendar = {
    rules: call.records(PatternRules).find(),
    versions: call.records(PatternVersions).find(),
    holidays: call.records(Holidays).find({}, { by: 'day' }),
    weeklyOff,
    formerWeeks,
    departmentsGone: new Map(
      call
        .records(Departments)
        .find()
        .flatMap(({ id, removedOn }) => (removedOn ? [[id, removedOn] as const] : [])),
    ),
  }
  return {
    ...calendar,
    ...dayPlanner(calendar),
    weekStart: remembered((day: string) => companyWeekStart(calendar, day)),
    weekOf: remembered((day: string) => companyWeek(calendar, day)),
    agreedMinutes: agreedMinutes(calendar),
  }
})

/** The hours agreed for a planned day. Those owed by the week are shared by its open days. */
function agreedMinutes(weeks: WorkWeeks) {
  const sharing = remembered((day: string) => sharingDays(weeks, day))
  return ({ pattern, minutes }: DayPlan, day: string) => {
    if (!pattern || !isFree(pattern)) return minutes
    return isClosedWeekday(weeks, day) ? 0 : weeklyMinutes(pattern) / sharing(day)
  }
}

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

export function plannedPerson(person: Readonly<Person & { id: string }>): PlannedPerson {
  const { id, startDate, lastDay, formerStays } = person
  return { id, positions: person, start: startDate, end: lastDay, earlier: formerStays }
}

/** Everybody who works here now, by name; guests only look in from outside. */
export const staff = (call: ReadCall) =>
  everStaff(call).filter(person => hasStarted(person) && person.status !== 'Left' && person.role !== 'guest')

/** The same with those who were still here on a day: what they did until then is paid and looked up later. */
export const staffSince = (call: ReadCall, day: string) => staffDuring(call, day, '9999-12-31')

/** Who was here on any day of a period. */
export const staffDuring = (call: ReadCall, from: string, to: string) =>
  everStaff(call).filter(
    person =>
      (person.status !== 'Left' || person.lastDay >= from) &&
      ((hasStarted(person) && person.startDate <= to) ||
        person.formerStays.some(stay => stay.from <= to && from <= stay.to)) &&
      wasStaffDuring(person, from, to),
  )

/** Whoever became a guest, or was one first, counts for the days between. */
const wasStaffDuring = (person: Readonly<Person>, from: string, to: string) =>
  [
    to,
    ...(person.formerPositions ?? []).flatMap(({ to: last }) => (from <= last && last < to ? last : [])),
  ].some(day => !wasGuestOn(person, day))

const everStaff = (call: ReadCall) => everyone(call).ever.filter(hasWorkedHere)
