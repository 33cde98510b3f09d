import { type ContractTerms, contractPay, monthlyPay } from '../../../model/hiring/job-contract'
import { offeredPay, unlawfulPay } from '../../grades'
import type { ReadCall } from '../../kernel/call'
import { Applications } from '../applications/applications'
import { checkMayEdit } from '../jobs/job-view'
import { Jobs } from '../jobs/jobs'

/** Says that a contract pays less than the law lets the job's grade pay; empty where it doesn't. */
export function lowPay(call: ReadCall, job: string, terms: ContractTerms = {}) {
  const pay = contractPay(terms, offeredPay(call, job)?.pay?.lines)
  const gross = monthlyPay(pay)
  // of pay that isn't divided yet, nobody knows the basic
  return (gross && unlawfulPay(call, job, { gross, basic: pay.basic ?? gross })) || ''
}

/** Of what an applicant is about to be sent. */
export function lowPayFor(call: ReadCall, application: string) {
  const job = call.records(Jobs).need(call.seen(Applications).need(application).job)
  checkMayEdit(call, job)
  const { contract } = job.settings
  return contract?.templateId ? lowPay(call, job.id, contract.terms) : ''
}
