import { bdMoment } from '../../../model/dates'
import type { CallsAsked } from '../../../model/hiring/call-methods'
import type { InterviewCall } from '../../../model/hiring/calls'
import type { Page, PageAsked } from '../../../model/page'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Applications } from '../applications/applications'
import { Jobs } from '../jobs/jobs'
import { Calls, type StoredCall, upcoming } from './calls'

/** How the caller sees a live call: nothing of who comes while that is hidden. */
export function callView(call: ReadCall): (one: Rec<StoredCall>) => InterviewCall {
  const jobOf = remembered((id: string) => call.records(Jobs).get(id))
  const seesJob = call.sees(Jobs)
  const { nameOf } = everyone(call)
  return ({ id, job: jobId, people, panel, rev, ...one }) => {
    const job = jobOf(jobId)
    return {
      ...{ id, jobId, jobTitle: job?.title ?? '', stepId: one.stepId, stepTitle: one.stepTitle },
      ...{ startsAt: one.startsAt, minutes: one.minutes, mode: one.mode, link: one.link, place: one.place },
      ...{ groupName: one.groupName, status: one.status, revision: rev },
      panel: panel.map(person => ({ id: person, name: nameOf(person) })),
      people: people.map(person => ({ ...person, name: nameIfShown(call, person.applicationId) })),
      canManage: Boolean(job && seesJob(job)),
    }
  }
}

function nameIfShown(call: ReadCall, application: string) {
  const { isBlind, name } = call.records(Applications).need(application)
  return isBlind ? '' : name
}

export function callPage(
  call: ReadCall,
  { which, from, to, job, panel, ...page }: CallsAsked & PageAsked,
): Page<InterviewCall> {
  const now = bdMoment(call.now).slice(0, 16)
  const where = {
    ...(job && { job }),
    ...(panel && { panel: { has: panel } }),
    all: [
      { startsAt: { from, to: to && `${to}T24` } },
      ...(which === 'upcoming' ? [upcoming(call)] : []),
      ...(which === 'past' ? [{ status: 'scheduled', endsAt: { to: now } }] : []),
    ],
  }
  const { items, next } = call.seen(Calls).page({ where, by: 'startsAt', down: which === 'past', ...page })
  return { items: items.map(callView(call)), next, total: call.seen(Calls).count(where) }
}

/** The calls of one applicant, the next or last one first. */
export const callsOf = (call: ReadCall, application: string) =>
  call
    .records(Calls)
    .find({ applications: { has: application } }, { by: 'startsAt', down: true })
    .map(callView(call))
