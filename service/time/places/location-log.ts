import type { LocationRow, LocationsAnswer } from '../../../model/time/locations'
import type { ReadCall } from '../../kernel/call'
import { departmentNames } from '../../people'
import { Attendances, timeOf } from '../attendance/attendance-records'
import { dayJudge } from '../attendance/judged-days'
import { attendees } from '../attendance/register'
import { Reviews } from '../reviews/review-records'
import { sourceOf, timelineOf } from '../reviews/review-views'
import { timeSettings } from '../settings'
import { PersonPlaces } from './place-records'

/** Where the caller's people checked in and out, the latest day first. */
export function locationLog(call: ReadCall, from: string, to: string, personId: string): LocationsAnswer {
  const settings = timeSettings(call)
  const departments = departmentNames(call)
  const people = attendees(call, from)
  const shown = new Map(people.filter(({ id }) => !personId || id === personId).map(one => [one.id, one]))
  const judge = dayJudge(call, from, to, personId)
  const day = { from, to }
  const reviews = new Map(
    call
      .records(Reviews)
      .find({ day, period: 'day' })
      .map(({ id, status, ...review }) => [`${review.personId}|${review.day}`, { id, status }]),
  )
  const homes = new Set(
    call
      .records(PersonPlaces)
      .find({ kind: 'home' })
      .map(place => place.personId),
  )
  const rows = call
    .records(Attendances)
    .find({ day, ...(personId && { personId }) })
    .flatMap((attendance): LocationRow[] => {
      const person = shown.get(attendance.personId)
      if (!person) return []
      const { breakMin, workedMin } = judge(person, attendance.day)
      return [
        {
          personId: person.id,
          name: person.name,
          title: person.jobTitle,
          day: attendance.day,
          in: timeOf(attendance.in),
          out: timeOf(attendance.out),
          onBreak: attendance.breaks.some(({ to }) => !to),
          breakMin,
          workedMin,
          inWhere: attendance.in.where ?? null,
          outWhere: attendance.out?.where ?? null,
          review: reviews.get(`${person.id}|${attendance.day}`),
          source: sourceOf(attendance.in) ?? (attendance.out && sourceOf(attendance.out)),
          breaks: timelineOf(attendance).filter(({ kind }) => kind === 'break' || kind === 'back'),
        },
      ]
    })
  return {
    rows: rows.sort((one, other) => other.day.localeCompare(one.day) || one.name.localeCompare(other.name)),
    people: people.map(({ id, name, jobTitle, departmentIds }) => ({
      personId: id,
      name,
      title: jobTitle,
      department: departmentIds.map(one => departments.get(one)).find(Boolean) ?? '',
      home: homes.has(id),
    })),
    offices: settings.offices.map(({ id: _id, ...office }) => office),
    locationOn: settings.locationOn && settings.attendanceOn,
    requirePlaces: settings.requirePlaces,
    logMonths: settings.locationLogMonths,
  }
}
