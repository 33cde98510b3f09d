import { type ContractTerms, contractPay, monthlyPay } from '../../../model/hiring/job-contract'
import { offeredPay, unlawfulPay } from '../../grades'
import type { ReadCall } from '../../kernel/call'

/** Says that a contract pays less than the law lets the job's grade pay; empty where it doesn't. */
export function lowPay(call: ReadCall, job: string, terms: ContractTerms = {}) {
  const pay = contractPay(terms, offeredPay(call, job)?.pay?.lines)
  const gross = monthlyPay(pay)
  // of pay that isn't divided yet, nobody knows the basic
  return (gross && unlawfulPay(call, job, { gross, basic: pay.basic ?? gross })) || ''
}
