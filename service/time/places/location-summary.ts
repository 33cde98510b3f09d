/*
 * Answers where people worked, over a period or today, from attendance records. For a period, the
 * people the caller may see are narrowed to one filter, and that filter goes to grouped database
 * totals for places, reviews and accuracy. Figures by day add up to the total, while figures by
 * person are attached to the list of people. Today's answer reads the single records instead and
 * counts them in memory.
 */
import { todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import {
  accuracyFigures,
  addCounts,
  countPlaces,
  countReviews,
  type LocationCounts,
  whereabouts,
} from '../../../model/time/location-figures'
import type { LocationsAnswer, WhereToday } from '../../../model/time/locations'
import type { CheckInWhere } from '../../../model/time/where'
import type { ReadCall } from '../../kernel/call'
import { departmentNames } from '../../people'
import { Attendances } from '../attendance/attendance-records'
import { attendees } from '../attendance/register'
import { type Review, Reviews } from '../reviews/review-records'
import { timeSettings } from '../settings'
import { PersonPlaces } from './place-records'

/** Where the caller's people worked in a period, in figures. */
export function locationSummary(call: ReadCall, from: string, to: string, personId: string): LocationsAnswer {
  const people = attendees(call, from, to)
  // An empty `personId` keeps everybody. An id that `attendees` didn't return leaves the list
  // empty, so the figures come to nothing instead of showing somebody the caller doesn't answer
  // for.
  const ids = people.map(({ id }) => id).filter(id => !personId || id === personId)
  const where = { day: { from, to }, personId: { in: ids } }
  const reviews = reviewsOfCame(call, where)
  const days = [...countsBy(call, 'day', where, reviews)]
    .map(([day, counts]) => ({ day, ...counts }))
    .sort((one, other) => one.day.localeCompare(other.day))
  // The list below is built from all of `people`, so whoever has no attendance in the filter is
  // still listed, with `counts` undefined.
  const ofPerson = countsBy(call, 'personId', where, reviews)
  const departments = departmentNames(call, { past: true })
  // Only whether somebody has a home on record goes into the answer, not where it is.
  const homes = new Set(
    call
      .seen(PersonPlaces)
      .find({ kind: 'home' })
      .map(place => place.personId),
  )
  const { offices, requirePlaces } = timeSettings(call)
  return {
    total: addCounts(days),
    days,
    accuracy: accuracyFigures(accuraciesIn(call, where)),
    people: people.map(({ id, name, jobTitle, departmentIds }) => ({
      personId: id,
      name,
      title: jobTitle,
      department: departmentIds.map(one => departments.get(one)).find(Boolean) ?? '',
      home: homes.has(id),
      counts: ofPerson.get(id),
    })),
    offices: offices.map(({ id: _id, ...office }) => office),
    locationOn: recordsLocations(call),
    requirePlaces,
  }
}

type Counted = {
  day: { from: string; to: string }
  personId: { in: string[] }
}

/** Grouped in the database: a month of thousands of people is more than a page can read. */
function countsBy(call: ReadCall, key: 'day' | 'personId', where: Counted, reviews: ReviewedDay[]) {
  // Equal pairs of places come back as one row: 30 people who came and left at the office on one
  // day are a single row with a count of 30.
  const alike = call.records(Attendances).totals([key, 'in.where.at', 'out.where.at'], { where })
  const reviewsOf = groupBy(reviews, review => review[key])
  return new Map(
    [...groupBy(alike, group => String(group[key]))].map(([of, groups]): [string, LocationCounts] => [
      of,
      {
        ...countPlaces(
          groups.map(({ 'in.where.at': came, 'out.where.at': left, count }) => ({
            inWhere: placeAt(came),
            outWhere: placeAt(left),
            many: count,
          })),
        ),
        ...countReviews(reviewsOf.get(of) ?? []),
      },
    ]),
  )
}

const placeAt = (at: unknown) => (at ? { at: at as CheckInWhere['at'] } : null)

type ReviewedDay = Pick<Review, 'personId' | 'day' | 'status'>

/** Of days on which somebody came: those who didn't were nowhere. */
function reviewsOfCame(call: ReadCall, where: Counted) {
  // Totals serve here to get distinct combinations; their count isn't read.
  const reviews = call
    .records(Reviews)
    .totals(['day', 'personId', 'status'], { where: { ...where, period: 'day' } }) as unknown as ReviewedDay[]
  return [...groupBy(reviews, ({ day }) => day)].flatMap(([day, ofDay]) => {
    // Asked day by day because person and day must match together: who came on Monday but has a
    // review for Tuesday must drop out.
    const personId = { in: ofDay.map(review => review.personId) }
    const came = call.records(Attendances).totals(['personId'], { where: { day, personId } })
    const ids = new Set(came.map(one => one.personId))
    return ofDay.filter(review => ids.has(review.personId))
  })
}

/**
 * Turns grouped rows back into single readings: 20 metres with a count of 3 becomes 20, 20, 20.
 * Rows without a reading add nothing, and arrival and leaving both count.
 */
const accuraciesIn = (call: ReadCall, where: Counted) =>
  (['in.where.acc', 'out.where.acc'] as const).flatMap(column =>
    call
      .records(Attendances)
      .totals([column], { where })
      .flatMap(({ [column]: metres, count }) => Array<number>(metres ? count : 0).fill(Number(metres))),
  )

export function whereToday(call: ReadCall): WhereToday {
  const today = todayBd(call.now)
  const here = new Set(attendees(call, today).map(({ id }) => id))
  const rows = call
    .seen(Attendances)
    .find({ day: today })
    .filter(({ personId }) => here.has(personId))
    .map(({ in: came, out }) => ({ inWhere: came.where ?? null, outWhere: out?.where ?? null }))
  return {
    locationOn: recordsLocations(call),
    came: rows.length,
    ...whereabouts(rows),
    moved: rows.filter(({ outWhere }) => outWhere?.moved).length,
  }
}

function recordsLocations(call: ReadCall) {
  // With attendance switched off no locations are reported as recorded, whatever the location
  // setting says.
  const { locationOn, attendanceOn } = timeSettings(call)
  return locationOn && attendanceOn
}
