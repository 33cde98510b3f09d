import { daysOf, todayBd } from '../../../model/dates'
import {
  accuraciesOf,
  accuracyFigures,
  addCounts,
  countDays,
  type LocationCounts,
  whereabouts,
} from '../../../model/time/location-figures'
import type { LocationsAnswer, WhereToday } from '../../../model/time/locations'
import type { ReadCall } from '../../kernel/call'
import { departmentNames, reachOf } from '../../people'
import { Attendances, timeOf } from '../attendance/attendance-records'
import { attendees } from '../attendance/register'
import type { Whose } from '../leave/leave-taken'
import { Reviews } from '../reviews/review-records'
import { timeSettings } from '../settings'
import { PersonPlaces } from './place-records'

/** Where the caller's people worked in a period, in figures. */
export function locationSummary(call: ReadCall, from: string, to: string, personId: string): LocationsAnswer {
  const people = attendees(call, from, to)
  const whose = personId || reachOf(call, 'time')
  const shown = new Set(people.map(({ id }) => id))
  const departments = departmentNames(call, { past: true })
  const { offices, requirePlaces } = timeSettings(call)

  const days: LocationsAnswer['days'] = []
  const accuracies: number[] = []
  const ofPerson = new Map<string, LocationCounts[]>()
  // a day at a time: thousands of people fill the memory in a month
  for (const day of daysOf(from, to)) {
    const rows = placesOn(call, day, whose).filter(row => shown.has(row.personId))
    if (!rows.length) continue
    days.push({ day, ...countDays(rows) })
    accuracies.push(...accuraciesOf(rows))
    for (const row of rows) {
      const own = ofPerson.get(row.personId)
      if (own) own.push(countDays([row]))
      else ofPerson.set(row.personId, [countDays([row])])
    }
  }

  const homes = new Set(
    call
      .records(PersonPlaces)
      .find({ kind: 'home', personId: reachOf(call, 'time') })
      .map(place => place.personId),
  )
  return {
    total: addCounts(days),
    days,
    accuracy: accuracyFigures(accuracies),
    people: people.map(({ id, name, jobTitle, departmentIds }) => {
      const own = ofPerson.get(id)
      return {
        personId: id,
        name,
        title: jobTitle,
        department: departmentIds.map(one => departments.get(one)).find(Boolean) ?? '',
        home: homes.has(id),
        counts: own && addCounts(own),
      }
    }),
    offices: offices.map(({ id: _id, ...office }) => office),
    locationOn: recordsLocations(call),
    requirePlaces,
  }
}

export function whereToday(call: ReadCall): WhereToday {
  const today = todayBd(call.now)
  const here = new Set(attendees(call, today).map(({ id }) => id))
  const rows = placesOn(call, today, reachOf(call, 'time')).filter(({ personId }) => here.has(personId))
  return {
    locationOn: recordsLocations(call),
    came: rows.length,
    ...whereabouts(rows),
    moved: rows.filter(({ outWhere }) => outWhere?.moved).length,
  }
}

function recordsLocations(call: ReadCall) {
  const { locationOn, attendanceOn } = timeSettings(call)
  return locationOn && attendanceOn
}

function placesOn(call: ReadCall, day: string, personId: Whose | undefined) {
  const where = { day, personId }
  const reviews = new Map(
    call
      .records(Reviews)
      .find({ ...where, period: 'day' })
      .map(({ id, status, personId }) => [personId, { id, status }]),
  )
  return call
    .records(Attendances)
    .find(where)
    .map(({ personId, in: came, out }) => ({
      personId,
      in: timeOf(came),
      out: timeOf(out),
      inWhere: came.where ?? null,
      outWhere: out?.where ?? null,
      review: reviews.get(personId),
    }))
}
