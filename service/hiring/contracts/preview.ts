import { isDeepStrictEqual } from 'node:util'
import { RUNS_GRADES } from '../../../model/grades/rights'
import { contractBody, previewPaper } from '../../../model/hiring/contract-paper'
import type { ContractPreview, PreviewedContract } from '../../../model/hiring/contracts'
import { RUNS_HIRING } from '../../../model/hiring/rights'
import type { ReadCall } from '../../kernel/call'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { companyOnPaper, sealState, shownLetterhead } from '../../letters'
import { editableJob } from '../jobs/job-view'
import { Contracts, ContractVersions } from './contracts'
import { companyValues, jobValues, sendingValues } from './fill'
import { checkReadsContracts } from './library'
import { lowPay } from './low-pay'
import { signersOf } from './signers'

/** A contract as somebody hired for a job would get it; without a job, as far as the company alone fills it. */
export async function previewContract(
  call: ReadCall,
  asked: PreviewedContract | string,
  jobId: string,
  pdf = false,
): Promise<ContractPreview> {
  checkReadsContracts(call)
  const contract = typeof asked === 'string' ? call.seen(Contracts).need(asked) : asked
  // its terms say what it pays
  const job = jobId ? editableJob(call, jobId) : undefined
  const signers = signersOf(call, contract)
  const terms = typeof asked === 'string' ? undefined : asked.terms
  const jobTerms = terms ?? job?.settings.contract?.terms
  const values = {
    ...companyValues(call),
    ...sendingValues(call, contract.name, signers),
    ...(job && jobValues(call, job, { kind: contract.kind, terms: jobTerms })),
    // bands are for those who see pay, and whoever hires could ask for any of them here
    ...(!hasRight(call, RUNS_GRADES) && { 'job.payScale': '' }),
  }
  const { blocks: body, missing } = contractBody(contract.doc, values, job && contract.kind)
  const filled = { body, missing, signers, lowPay: job ? lowPay(call, job.id, jobTerms) : '' }
  if (!pdf) return filled
  checkWording(call, contract)
  const paper = previewPaper({ ...contract, ...contractBrand(call), body, signers })
  const { b64 } = await paperPdf(paper, contract.name || 'Contract', call.now)
  return { ...filled, b64 }
}

/** Its PDF carries signatures and the seal: whoever only hires gets them under the company's own texts alone. */
function checkWording(call: ReadCall, { name, doc }: Pick<PreviewedContract, 'name' | 'doc'>) {
  if (hasRight(call, RUNS_HIRING)) return
  const known = [...call.records(Contracts).find(), ...call.records(ContractVersions).find()]
  // its text may hold its name
  if (!known.some(one => one.name === name && isDeepStrictEqual(one.doc, doc)))
    refuse('Only owners and People admins change the wording of a contract.', 'forbidden')
}

export const contractBrand = (call: ReadCall) => ({
  company: companyOnPaper(call),
  letterhead: shownLetterhead(call),
  seal: sealState(call).seal,
})
