/*
 * Declares the calls on contracts, each with who may make it, what it takes and the function that
 * does the work. Writing, copying and archiving library texts and issuing a corrected contract
 * need RUNS_HIRING; the other calls are open to IN_HIRING, and some of their functions check
 * further. The preview and the applicant's PDF do their work in prepare, and run merely hands over
 * the result.
 */
import { z } from 'zod'
import { CONTRACT_KINDS, type ContractKindId } from '../../../model/hiring/contract-kinds'
import type { ContractMethods } from '../../../model/hiring/contract-methods'
import { MOST_SIGNERS } from '../../../model/hiring/contracts'
import { IN_HIRING, RUNS_HIRING } from '../../../model/hiring/rights'
import { as, flag, id, optional, RICH_DOC, reason, text } from '../../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { TERMS } from '../jobs/job-shape'
import { applicantContracts, applicantPdf, reissueSent, sendAgain, withdrawSent } from './applicant-contracts'
import { Contracts } from './contracts'
import { contractsToSend } from './contracts-to-send'
import { checkReadsContracts, contractLibrary, contractVersion, contractView } from './library'
import { previewContract } from './preview'
import { archiveContract, copyContract, saveContract } from './save-contract'

const contract = id('contract')
const application = id('application')

/**
 * Each key is required, so a layout comes whole or, when saving, not at all. The margin is a whole
 * number from 12 to 35, both included.
 */
const LAYOUT = z.object({
  header: z.boolean(),
  footer: z.boolean(),
  pages: z.enum(['all', 'first']),
  margin: z.number().int().min(12).max(35),
  seal: z.boolean(),
})
/**
 * Shared by saving and previewing. The name may be empty here, since a text can be previewed
 * before it has one. The cast is there because z.enum wants a list known to have at least one
 * entry, which map doesn't promise.
 */
const TEXT = {
  name: z.string().trim().max(120),
  kind: z.enum(CONTRACT_KINDS.map(kind => kind.id) as [ContractKindId, ...ContractKindId[]]),
  doc: RICH_DOC,
}
const SIGNERS = z.array(z.string().max(80)).max(MOST_SIGNERS)

/**
 * The name has to stand after the spread of TEXT, as the later key wins. It is trimmed before its
 * length is checked, so a name of blanks alone is refused.
 */
const SAVED = z.object({
  id: z.string().max(80),
  rev: z.number().int().optional(),
  ...TEXT,
  name: TEXT.name.min(1, 'Give the contract a name.'),
  summary: z.string().trim().max(300).optional(),
  layout: LAYOUT.optional(),
  signers: SIGNERS.optional(),
  note: z.string().trim().max(200).optional(),
})
/**
 * Unlike a save, a preview must bring its layout and signers. Terms given here take the place of
 * those in the job's settings.
 */
const PREVIEWED = z.object({ ...TEXT, layout: LAYOUT, signers: SIGNERS, terms: TERMS.optional() })

export const contractMethods: MethodsOf<ContractMethods> = {
  'hiring.contracts': read({
    title: 'See the contract library',
    may: IN_HIRING,
    takes: [],
    run: contractLibrary,
  }),
  'hiring.contract.get': read({
    title: 'Open a contract',
    may: IN_HIRING,
    takes: [contract],
    // IN_HIRING lets in more people than may read contracts, and contractView doesn't check, so
    // the check has to come first.
    run(call, id) {
      checkReadsContracts(call)
      return contractView(call, call.seen(Contracts).need(id))
    },
  }),
  'hiring.contract.save': change({
    title: 'Write a contract',
    may: RUNS_HIRING,
    takes: [as('contract', SAVED)],
    // Answers with the contract as it stands after the save, so the caller holds its new rev and
    // version.
    run: (call, contract) => contractView(call, saveContract(call, contract)),
  }),
  'hiring.contract.duplicate': change({
    title: 'Copy a contract',
    may: RUNS_HIRING,
    takes: [contract],
    run: (call, id) => contractView(call, copyContract(call, id)),
  }),
  'hiring.contract.archive': change({
    title: 'Archive a contract, or bring it back',
    may: RUNS_HIRING,
    takes: [contract, flag('archived')],
    run: archiveContract,
  }),
  'hiring.contract.version': read({
    title: 'Read an earlier version of a contract',
    may: IN_HIRING,
    takes: [contract, as('version', z.number().int())],
    run: contractVersion,
  }),
  'hiring.contract.preview': read({
    title: 'See a contract filled in',
    may: IN_HIRING,
    takes: [
      as('contract', z.union([z.string().min(1).max(80), PREVIEWED])),
      text('job', 80),
      optional(flag('as a PDF')),
    ],
    // The contract is either the id of a saved one or a whole text still being written.
    // previewContract is asynchronous, as it may have to make a PDF, so it is awaited here and not
    // in run.
    prepare: (call, [asked, job, pdf]) => previewContract(call, asked, job, pdf),
    run: call => call.prepared,
  }),

  'hiring.contract.sent': read({
    title: 'See which contracts an applicant was sent',
    may: IN_HIRING,
    takes: [application],
    run: applicantContracts,
  }),
  'hiring.contract.toSend': read({
    title: 'See which contracts an applicant would be sent',
    may: IN_HIRING,
    takes: [application],
    run: contractsToSend,
  }),
  'hiring.contract.send': danger({
    title: 'Send an applicant their contracts again',
    may: IN_HIRING,
    takes: [application, as('options', z.record(z.string(), z.never()))],
    // The options can only be an empty object: no value satisfies z.never(), so any key in it is
    // refused. That is why they are left unused.
    run: (call, id, _options) => sendAgain(call, id),
  }),
  'hiring.contract.withdraw': danger({
    title: "Withdraw an applicant's contract",
    may: IN_HIRING,
    takes: [application, contract, reason('reason', 400)],
    run: withdrawSent,
  }),
  'hiring.contract.reissue': danger({
    title: 'Issue a corrected contract',
    may: RUNS_HIRING,
    takes: [application, contract, reason('reason', 400)],
    run: reissueSent,
  }),
  'hiring.contract.pdf': read({
    title: "Open an applicant's contract",
    may: IN_HIRING,
    takes: [application, text('contract', 80)],
    // Takes its arguments as one list, where run gets them one by one.
    prepare: (call, [application, contract]) => applicantPdf(call, application, contract),
    run: call => call.prepared,
  }),
}
