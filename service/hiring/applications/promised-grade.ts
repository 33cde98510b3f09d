import { isDeepStrictEqual } from 'node:util'
import { headsOf } from '../../../model/payroll/graded-pay'
import type { PeopleEvents } from '../../../model/people/events'
import { hasStarted } from '../../../model/people/person'
import { beginProbation, ladders, payOnceChecked, promisedGrade, startOnGrade } from '../../grades'
import type { ChangeCall } from '../../kernel/call'
import { asItStood } from '../../kernel/store/as-it-stood'
import { startOnPay } from '../../payroll'
import { People } from '../../people'
import { Jobs, type StoredJob } from '../jobs/jobs'
import { Applications } from './applications'
import { isOfferOpen, lastOfferTo } from './offer'

interface Offer {
  application: string
  job: string
}

/** Notes what the job promises now, with whatever tells somebody of it. */
export const notePromised = (call: ChangeCall, offer: Offer) =>
  keepOffered(call, offer, call.records(Jobs).need(offer.job), call.now.toISOString())

function keepOffered(
  call: ChangeCall,
  { application, job }: Offer,
  { settings: { contract } }: StoredJob,
  at: string,
) {
  const promised = promisedGrade(call, job, (contract?.templateId && contract.terms) || {}, at)
  const before = call.records(Applications).need(application).promised
  // a contract that is sent anew with the same pay takes nothing back that was decided since
  const isSame = before?.level === promised?.level && isDeepStrictEqual(before?.pay, promised?.pay)
  call.records(Applications).change(application, {
    promised: promised && { ...promised, at: isSame ? before?.at : at },
  })
}

/** Offers of earlier versions don't tell it. */
export function noteEarlierPromised(call: ChangeCall) {
  for (const hired of call.records(Applications).find({ status: 'approved' })) {
    const { id: application, job, personId, promised, decidedAt } = hired
    const joiner = call.records(People).get(personId)
    if (!promised && joiner && !hasStarted(joiner) && isOfferOpen(call, hired))
      keepOffered(call, { application, job }, jobAsOf(call, job, decidedAt), decidedAt)
  }
}

/** Its past holds each text that it had, with megabytes of pictures: nobody's save reads that. */
function jobAsOf(call: ChangeCall, job: string, moment: string) {
  const jobs = call.records(Jobs)
  const since = jobs.past(job).filter(({ at }) => at > moment)
  return asItStood(jobs.need(job), since, '')
}

/** Salaries pay them from their first day without anybody typing it anew. */
export function keepPromised(call: ChangeCall, { person }: PeopleEvents['person.joined']) {
  const hired = lastOfferTo(call, person)
  // whoever came back by another way was promised something else
  if (!hired?.promised || !isOfferOpen(call, hired)) return
  const { promised, decidedBy: by, decidedAt } = hired
  const { level, pay, at = decidedAt, probationMonths } = promised
  const on = ladders(call).levels.get(level)
  if (on?.framework.active) startOnGrade(call, person, { ...promised, by, at })
  else if (pay) startOnPay(call, person, { heads: headsOf(pay.lines, pay.gross), by, at })
  const { startDate } = call.records(People).need(person)
  beginProbation(call, person, startDate, {
    probationMonths: probationMonths ?? on?.level.probationMonths ?? null,
  })
}

/** The reason for paying them outside the band of their job is good. */
export function payChecked(call: ChangeCall, job: string) {
  for (const hired of call.records(Applications).find({ job, status: 'approved' }))
    if (hired.promised?.isOutOfBand && lastOfferTo(call, hired.personId)?.id === hired.id)
      payOnceChecked(call, hired.personId, hired.promised)
}
