/*
 * Lists check-ins and check-outs page by page, walking back from the latest day and through the
 * people of each day in the order attendees gives them. The cursor "day|person" names the last row
 * handed out, and the next page goes on right behind it. For each day, locationLog first finds who
 * has attendance at all, so that rowsOf judges no more people than the page has room for.
 */
import { addDays, isDay } from '../../../model/dates'
import { PAGE_LENGTH, type Page } from '../../../model/page'
import type { LocationLogQuery, LocationRow } from '../../../model/time/locations'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { Attendances, timeOf } from '../attendance/attendance-records'
import { dayJudge } from '../attendance/judged-days'
import { attendees } from '../attendance/register'
import { Reviews } from '../reviews/review-records'
import { sourceOf, timelineOf } from '../reviews/review-views'

/** Where the caller's people checked in and out, the latest day first, by name. */
export function locationLog(
  call: ReadCall,
  { from, to, person, after = `${to}|`, limit = PAGE_LENGTH }: LocationLogQuery,
): Page<LocationRow> {
  const people = attendees(call, from, to).filter(({ id }) => !person || id === person)
  const attendances = call.seen(Attendances)
  // The default cursor has no person after the bar, which starts the first page at the top of
  // `to`.
  const [last = '', lastPerson = ''] = after.split('|')
  if (!isDay(last)) refuse('This list has changed. Open it again.')

  const items: LocationRow[] = []
  for (let day = last; day >= from; day = addDays(day, -1)) {
    // Somebody at index 4 was last, so 5 are skipped. A person who isn't found gives -1 + 1 = 0,
    // and the day starts from its top.
    const done = day === last ? people.findIndex(({ id }) => id === lastPerson) + 1 : 0
    const ids = new Set(
      attendances
        .totals(['personId'], { where: { day, personId: person || undefined } })
        .map(one => one.personId),
    )
    const came = people.slice(done).filter(({ id }) => ids.has(id))
    items.push(...rowsOf(call, day, came.slice(0, limit - items.length)))
    const end = items.at(-1)
    // A full page always gets a cursor, even if nothing follows, so the last page may be empty.
    if (end && items.length === limit) return { items, next: `${end.day}|${end.personId}` }
  }
  return { items }
}

function rowsOf(call: ReadCall, day: string, people: ReturnType<typeof attendees>) {
  if (!people.length) return []
  const these = { in: people.map(({ id }) => id) }
  // One judge and one lookup of reviews serve all the day's rows.
  const judge = dayJudge(call, day, day, these)
  const reviews = new Map(
    call
      .records(Reviews)
      .find({ day, period: 'day', personId: these })
      .map(({ id, status, personId }) => [personId, { id, status }]),
  )
  return people.flatMap((person): LocationRow[] => {
    const { attendance, breakMin, workedMin } = judge(person, day)
    // Whoever has no attendance by the judge gets no row; the page then fills up from earlier
    // days.
    if (!attendance) return []
    return [
      {
        personId: person.id,
        name: person.name,
        title: person.jobTitle,
        day,
        in: timeOf(attendance.in),
        out: timeOf(attendance.out),
        onBreak: attendance.breaks.some(({ to }) => !to),
        breakMin,
        workedMin,
        inWhere: attendance.in.where ?? null,
        outWhere: attendance.out?.where ?? null,
        review: reviews.get(person.id),
        source: sourceOf(attendance.in) ?? (attendance.out && sourceOf(attendance.out)),
        breaks: timelineOf(attendance).filter(({ kind }) => kind === 'break' || kind === 'back'),
      },
    ]
  })
}
