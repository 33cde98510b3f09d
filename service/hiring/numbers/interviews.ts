/*
 * Works out how live calls went: a funnel from invited to passed, how many didn't come, and how
 * long the first call took to happen. invitedTo first turns the calls, which hold many people,
 * into one entry per applicant with their own calls, and all figures are read from those entries.
 * Applicants without a call appear in none of them.
 */
import { groupBy } from '../../../model/group-by'
import type { InterviewFigures } from '../../../model/hiring/analytics'
import { dhakaMs, isCallOver } from '../../../model/hiring/call-times'
import type { StoredCall } from '../calls/calls'
import type { Applicant } from './applicants'
import { daysFrom, middleOf, reaching, shareOf } from './shares'

interface Met {
  applicant: Applicant
  calls: { stepId: string; startsAt: string; rsvp: string; attended: boolean | undefined; isOver: boolean }[]
}

/** How live calls went with these applicants. `saidYes` tells whether the panel did, as far as the viewer may know it. */
export function interviewFigures(
  applicants: Applicant[],
  calls: StoredCall[],
  saidYes: (application: string, step: string) => boolean,
  now: Date,
): InterviewFigures {
  const invited = invitedTo(applicants, calls, now)
  // Whoever came counts as confirmed even without a yes, or they would be lost from the later
  // stages.
  const stages = reaching(invited, [
    ['invited', 'Invited', () => true],
    ['confirmed', 'Confirmed', one => one.calls.some(({ rsvp, attended }) => rsvp === 'yes' || attended)],
    ['came', 'Came', one => one.calls.some(({ attended }) => attended)],
    [
      'passed',
      'Passed',
      ({ applicant: { id, status }, calls }) =>
        status === 'approved' || calls.some(({ stepId, attended }) => attended && saidYes(id, stepId)),
    ],
  ])
  // Counts calls, not people: someone who missed one and came to another gives two entries. A call
  // that isn't over, or where nobody noted who came, is left out of both sides of the rate.
  const marked = invited.flatMap(({ applicant: { source }, calls }) =>
    calls.flatMap(({ attended, isOver }) => (isOver && attended !== undefined ? { source, attended } : [])),
  )
  const missedOf = (some: typeof marked) => some.filter(({ attended }) => !attended).length
  // Sorted as text, the earliest call comes first. Call times are in Dhaka time and are turned
  // into UTC before the days since sending are counted.
  const waits = invited.flatMap(({ applicant: { submittedAt }, calls }) => {
    const first = calls.map(({ startsAt }) => startsAt).sort()[0]
    return first && submittedAt ? daysFrom(submittedAt, new Date(dhakaMs(first)).toISOString()) : []
  })
  return {
    funnel: stages.map((stage, at) => ({
      ...stage,
      conv: shareOf(stage.n, stages[at - 1]?.n ?? 0),
    })),
    noShowRate: shareOf(missedOf(marked), marked.length),
    medianDaysToCall: middleOf(waits),
    noShows: [...groupBy(marked, ({ source }) => source)]
      .map(([source, some]) => ({
        ...{ source, marked: some.length, noShows: missedOf(some) },
        rate: shareOf(missedOf(some), some.length),
      }))
      .sort((one, other) => other.marked - one.marked),
  }
}

function invitedTo(applicants: Applicant[], calls: StoredCall[], now: Date): Met[] {
  const asked = new Set(calls.flatMap(({ people }) => people.map(({ applicationId }) => applicationId)))
  const byId = new Map(applicants.flatMap(one => (asked.has(one.id) ? [[one.id, one]] : [])))
  const met = new Map<string, Met>()
  for (const { people, ...one } of calls) {
    const isOver = isCallOver(one, now)
    for (const { applicationId, rsvp, attended } of people) {
      const applicant = byId.get(applicationId)
      // The calls may include people who aren't among the applicants asked about.
      if (!applicant) continue
      const own = met.get(applicationId) ?? { applicant, calls: [] }
      own.calls.push({ stepId: one.stepId, startsAt: one.startsAt, rsvp, attended, isOver })
      met.set(applicationId, own)
    }
  }
  return [...met.values()]
}
