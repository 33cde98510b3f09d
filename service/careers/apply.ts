/*
 * Turns a signed-in candidate into an applicant for one public job. The candidate comes from the
 * caller, and their latest application for the job decides whether anything new is written. A new
 * application keeps the edition that is current at that moment, so later changes to the job leave
 * it alone. Its answer sheet is stored under the same record id, which is how the two are found
 * together.
 */
import { AnswerSheets, Applications, addApplication, currentEdition, isStayOver, noteEvent } from '../hiring'
import type { ChangeCall } from '../kernel/call'
import { noteApplied } from '../kernel/candidates'
import { publicId } from '../kernel/ids'
import { refuse, refuseStranger } from '../kernel/refusal'
import { consentText, isTaking, linkOf, publicJobAt } from './public-pages'

interface Agreed {
  agree: boolean
  age: boolean
  device: string
}

export const candidateIn = ({ caller }: Pick<ChangeCall, 'caller'>) =>
  caller.way === 'candidate' ? caller.candidate : refuseStranger()

/** Starts an application; whoever has one for this job goes on with that, unless they worked in it and left. */
export function apply(call: ChangeCall, address: string, source: string, { agree, age, device }: Agreed) {
  const { id: candidate, name, email, phone } = candidateIn(call)
  const job = publicJobAt(call, address)
  const last = call.records(Applications).first({ candidate, job: job.id }, { by: 'startedAt', down: true })
  // Stands before the check that the job is taking applications, so one already begun can be
  // resumed after the job closes.
  if (last && !isStayOver(call, last)) return { id: last.uid }
  if (!isTaking(call, job)) refuse("This job isn't taking applications any more.")
  if (!name || !phone) refuse('Add your name and mobile number first.')
  if (!agree || !age) refuse('Tick that you are old enough and agree, then start.')

  const { id: edition, form, steps, review } = currentEdition(call, job)
  const link = linkOf(call, job, source)
  const uid = publicId(call.company.number)
  const now = call.now.toISOString()
  const [firstStep] = steps
  const { id } = addApplication(call, {
    ...{ uid, candidate, job: job.id, edition, name, email, phone, device },
    isBlind: review.blind,
    source: link?.source ?? 'website',
    link: link?.id ?? '',
    stage: form.length ? 'Form' : (firstStep?.t ?? 'Form'),
    startedAt: now,
  })
  // Must follow addApplication, whose id it shares; the applicant gets only the uid.
  call.records(AnswerSheets).add({
    id,
    consent: { text: consentText(call), at: now },
    ...{ values: {}, files: {}, progress: {}, answers: {}, away: [], coming: {}, met: [] },
  })
  noteEvent(call, id, { kind: 'started', text: 'Started applying', by: 'applicant' })
  noteApplied(call.office, candidate, call.company.number)
  return { id: uid }
}
