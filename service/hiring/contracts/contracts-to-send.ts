/*
 * Tells whoever approves an applicant which contracts would go out, what monthly pay each of them
 * names, and what lowPay has to say about the terms. It goes by the job's contracts and terms as
 * they stand now and changes nothing. Whoever may not edit the job is stopped before any pay is
 * read.
 */
import type { ContractsToSend } from '../../../model/hiring/contracts'
import { contractPay, monthlyPay } from '../../../model/hiring/job-contract'
import { mergeFieldsIn } from '../../../model/rich/merge-fields'
import { offeredPay } from '../../grades'
import type { ReadCall } from '../../kernel/call'
import { Applications } from '../applications/applications'
import { checkMayEdit } from '../jobs/job-view'
import { Jobs } from '../jobs/jobs'
import { payValues } from './fill'
import { lowPay } from './low-pay'
import { contractsOf } from './send-contracts'

/** What an applicant is sent once they are approved, for whoever approves them. */
export function contractsToSend(call: ReadCall, application: string): ContractsToSend {
  const job = call.records(Jobs).need(call.seen(Applications).need(application).job)
  checkMayEdit(call, job)
  const papers = contractsOf(call, job)
  const terms = job.settings.contract?.terms ?? {}
  const pay = monthlyPay(contractPay(terms, offeredPay(call, job.id)?.pay?.lines))
  return {
    papers: papers.map(({ name, doc }) => {
      // A pay of 0 means that the paper has no pay field, so nobody is told that it promises any.
      const fields = mergeFieldsIn(doc)
      return { name, pay: PAY_FIELDS.some(key => fields.has(key)) ? pay : 0 }
    }),
    lowPay: papers.length ? lowPay(call, job.id, terms) : '',
  }
}

/**
 * Taken from payValues itself, called without terms, so that the names keep in step with what it
 * fills in.
 */
const PAY_FIELDS = Object.keys(payValues({}))
