import type { LocationRow, LocationsAnswer } from '../../../model/time/locations'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { type Attendance, Attendances, timeOf } from '../attendance/attendance-records'
import { attendees } from '../attendance/register'
import { Reviews } from '../reviews/review-records'
import { timeSettings } from '../settings'
import { PersonPlaces } from './place-records'

/** Where the caller's people checked in and out, the latest day first. */
export function locationLog(call: ReadCall, from: string, to: string, personId: string): LocationsAnswer {
  const settings = timeSettings(call)
  const people = attendees(call)
  const shown = new Set(people.map(({ id }) => id).filter(id => !personId || id === personId))
  const day = { from, to }
  const reviews = new Map(
    call
      .records(Reviews)
      .find({ day, period: 'day' })
      .map(({ id, status, ...review }) => [`${review.personId}|${review.day}`, { id, status }]),
  )
  const { byId } = everyone(call)
  const homes = new Set(
    call
      .records(PersonPlaces)
      .find({ kind: 'home' })
      .map(place => place.personId),
  )
  const rows = call
    .records(Attendances)
    .find({ day, ...(personId && { personId }) })
    .filter(attendance => shown.has(attendance.personId))
    .map((attendance): LocationRow => {
      const person = byId.get(attendance.personId)
      return {
        personId: attendance.personId,
        name: person?.name ?? '',
        title: person?.jobTitle ?? '',
        day: attendance.day,
        in: timeOf(attendance.in),
        out: timeOf(attendance.out),
        ...breaksOf(attendance),
        inWhere: attendance.in.where ?? null,
        outWhere: attendance.out?.where ?? null,
        review: reviews.get(`${attendance.personId}|${attendance.day}`),
        source: attendance.in.source === 'punch' ? undefined : attendance.in.source,
      }
    })
  return {
    rows: rows.sort((one, other) => other.day.localeCompare(one.day) || one.name.localeCompare(other.name)),
    people: people.map(({ id, name }) => ({ personId: id, name, home: homes.has(id) })),
    offices: settings.offices.map(({ id: _id, ...office }) => office),
    locationOn: settings.locationOn && settings.attendanceOn,
    requirePlaces: settings.requirePlaces,
    logMonths: settings.locationLogMonths,
  }
}

const breaksOf = ({ breaks }: Attendance) => ({
  onBreak: breaks.some(({ to }) => !to),
  breakMin: breaks.reduce((sum, { from, to }) => sum + (to ? to.at - from.at : 0), 0),
})
