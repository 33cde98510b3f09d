import type { PeopleEvents } from '../../../model/people/events'
import { promisedGrade, startOnGrade } from '../../grades'
import type { ChangeCall } from '../../kernel/call'
import { Jobs } from '../jobs/jobs'
import { Applications } from './applications'
import { isOfferOpen, lastOfferTo } from './offer'

/** Notes what the job promises now, with whatever tells somebody of it. */
export function notePromised(call: ChangeCall, { application, job }: { application: string; job: string }) {
  const { contract } = call.records(Jobs).need(job).settings
  const promised = promisedGrade(call, job, contract?.templateId ? contract.terms : {})
  call.records(Applications).change(application, { promised })
}

/** Salaries pay them from their first day without anybody typing it anew. */
export function keepPromised(call: ChangeCall, { person }: PeopleEvents['person.joined']) {
  const hired = lastOfferTo(call, person)
  // whoever came back by another way was promised something else
  if (hired?.promised && isOfferOpen(call, hired)) startOnGrade(call, person, hired.promised)
}
