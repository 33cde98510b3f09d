/*
 * Turns stored calls into what the caller may see of them. The store decides which calls are
 * found; the view then hides names of blind candidates, adds a phone number where the caller has
 * to ring, and says whether they may manage the call.
 */
import { bdMoment } from '../../../model/dates'
import { isUndecided } from '../../../model/hiring/application'
import type { CallsAsked } from '../../../model/hiring/call-methods'
import type { CallPerson, InterviewCall } from '../../../model/hiring/calls'
import type { Page, PageAsked } from '../../../model/page'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Applications } from '../applications/applications'
import { jobsSeen, listedJob } from '../jobs/listed-jobs'
import { Calls, type StoredCall, upcoming } from './calls'

/** How the caller sees a live call: nothing of who comes while that is hidden. */
export function callView(call: ReadCall): (one: Rec<StoredCall>) => InterviewCall {
  // Worked out once for the caller, outside the returned function, so that a long list doesn't
  // look up the jobs again for each call.
  const seen = new Set(jobsSeen(call).map(({ id }) => id))
  const { nameOf } = everyone(call)
  return ({ id, job: jobId, panel, rev, ...one }) => {
    return {
      ...{ id, jobId, stepId: one.stepId, stepTitle: one.stepTitle },
      jobTitle: listedJob(call, jobId)?.title ?? '',
      ...{ startsAt: one.startsAt, minutes: one.minutes, mode: one.mode, link: one.link, place: one.place },
      ...{ groupName: one.groupName, status: one.status, revision: rev },
      panel: panel.map(person => ({ id: person, name: nameOf(person) })),
      people: peopleToMeet(call, one, panel.includes(call.me.id)),
      canManage: seen.has(jobId),
    }
  }
}

/** Whoever holds a call by phone gets the number to ring, also of somebody of whom they are to know nothing else. */
export const peopleToMeet = (
  call: ReadCall,
  { people, mode, status }: Pick<StoredCall, 'people' | 'mode' | 'status'>,
  isHolding: boolean,
) =>
  people.map((person): CallPerson => {
    // The number is taken out under its own name and the spread below uses the stored entry, so
    // nothing else of the application slips into the view.
    const { isBlind, name, phone, ...applicant } = call.records(Applications).need(person.applicationId)
    // All four must hold. Once a call is cancelled or the applicant is decided on, the number is
    // gone from the view again.
    const isRung = isHolding && mode === 'phone' && status === 'scheduled' && isUndecided(applicant.status)
    return { ...person, name: isBlind ? '' : name, ...(isRung && { phone }) }
  })

export function callPage(
  call: ReadCall,
  { which, from, to, job, panel, ...page }: CallsAsked & PageAsked,
): Page<InterviewCall> {
  // Dhaka time to the minute, in the form of the stored times, which therefore compare as text.
  const now = bdMoment(call.now).slice(0, 16)
  // The conditions stand in a list, so that two of them on the same field both apply instead of
  // one replacing the other. The end day counts in full: 2026-12-03T24 sorts after
  // 2026-12-03T23:59 and before the next day.
  const where = {
    ...(job && { job }),
    ...(panel && { panel: { has: panel } }),
    all: [
      { startsAt: { from, to: to && `${to}T24` } },
      ...(which === 'upcoming' ? [upcoming(call)] : []),
      ...(which === 'past' ? [{ status: 'scheduled', endsAt: { to: now } }] : []),
    ],
  }
  // Past calls run from the latest back, others from the earliest on. The total counts whatever
  // fits the conditions, not just this page.
  const { items, next } = call.seen(Calls).page({ where, by: 'startsAt', down: which === 'past', ...page })
  return { items: items.map(callView(call)), next, total: call.seen(Calls).count(where) }
}

/** The calls of one applicant that the caller sees, the next or last one first. */
export const callsOf = (call: ReadCall, application: string) =>
  call
    .seen(Calls)
    .find({ applications: { has: application } }, { by: 'startsAt', down: true })
    .map(callView(call))
