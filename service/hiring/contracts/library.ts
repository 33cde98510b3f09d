/*
 * Gathers what the contract library shows: the texts with their versions and jobs, and the
 * letterhead, seal and signatories that go with them. contractLibrary and contractVersion check
 * for themselves that the caller may read contracts, whereas contractView leaves that to whoever
 * calls it. Jobs are listed only as far as the caller sees them, so two people can get different
 * lists for one contract.
 */
import type { ContractDoc, ContractLibraryData, ContractSummary } from '../../../model/hiring/contracts'
import { RUNS_HIRING } from '../../../model/hiring/rights'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight, mayCall } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { companyOnPaper, sealState, shownLetterhead } from '../../letters'
import { companyOwners, everyone } from '../../people'
import { boardMembers } from '../../secretarial'
import { Jobs } from '../jobs/jobs'
import { jobsSeen } from '../jobs/listed-jobs'
import { CONTRACT_CLAUSES } from './clauses'
import { Contracts, type ContractText, ContractVersions, type StoredContract } from './contracts'
import { companyValues } from './fill'
import { contractSigners, signersOf } from './signers'

/** All that contracts are written from, for those who hire: it holds signatures and pay isn't far. */
export function contractLibrary(call: ReadCall): ContractLibraryData {
  checkReadsContracts(call)
  const { seal } = sealState(call)
  // Called once, before the templates are gone through, so that the jobs are read a single time
  // and not for each template.
  const jobsOf = contractJobs(call)
  // Goes by the right to save a signatory, apart from the right to edit texts. Without it the
  // suggested signers stay empty.
  const canSign = mayCall(call, call.me, 'docs.signatory.save')
  return {
    templates: call
      .seen(Contracts)
      .find()
      .map(
        ({ id, name, summary, kind, version, archived, seeded }): ContractSummary => ({
          ...{ id, name, summary, kind, version, archived, seeded },
          jobs: jobsOf(id),
        }),
      ),
    companyFields: Object.entries(companyValues(call)).map(([key, value]) => ({ key, value })),
    clauses: CONTRACT_CLAUSES,
    letterhead: shownLetterhead(call),
    company: companyOnPaper(call),
    signatories: contractSigners(call).map(({ defaultFor: _, ...signer }) => signer),
    suggestedSigners: canSign ? suggestedSigners(call) : [],
    seal,
    hasSeal: Boolean(seal),
    canEdit: hasRight(call, RUNS_HIRING),
    canSign,
  }
}

/** Reviewers alone have no part in what is agreed with those who are hired. */
export function checkReadsContracts(call: ReadCall) {
  // Managing one job is enough, and it opens the texts of the whole library, not just those of
  // that job.
  if (!hasRight(call, RUNS_HIRING) && !call.records(Jobs).first({ managerId: call.me.id }))
    refuse('Contracts are for hiring managers, owners and People admins.', 'forbidden')
}

/**
 * Callers must have checked the right to read. Where the record holds no signers, signersAuto is
 * true and the ids are those that signersOf comes up with. Versions are listed newest first.
 */
export function contractView(call: ReadCall, contract: Rec<StoredContract>): ContractDoc {
  const { nameOf } = everyone(call)
  const { id, rev, name, kind, summary, doc, layout, signers, version, archived, by } = contract
  return {
    ...{ id, rev, name, kind, summary, doc, layout, version, archived },
    signers: signersOf(call, { signers }).map(signer => signer.id),
    signersAuto: !signers,
    updatedBy: nameOf(by),
    jobs: contractJobs(call)(id),
    versions: call
      .records(ContractVersions)
      .find({ contract: id }, { by: 'version', down: true })
      .map(one => ({ version: one.version, savedBy: nameOf(one.by), savedAt: one.at, note: one.note })),
  }
}

export function contractVersion(call: ReadCall, contract: string, version: number) {
  checkReadsContracts(call)
  // The result isn't used: this line is here for its check against what the caller sees, since the
  // version below is looked up among all records.
  call.seen(Contracts).need(contract)
  const found: ContractText =
    call.records(ContractVersions).first({ contract, version }) ??
    refuse('This contract has no such version.', 'notfound')
  const { name, doc, layout } = found
  return { version, name, doc, layout }
}

/** The jobs for which somebody signs it, among those that the caller sees. */
function contractJobs(call: ReadCall) {
  // The returned function keeps this list and filters it for each id. A job with the template 'a'
  // and the extras ['b', 'c'] is listed under all three, and an archived job under none.
  const jobs = jobsSeen(call).filter(({ archived }) => !archived)
  return (id: string) =>
    jobs
      .filter(({ settings: { contract } }) => contract?.templateId === id || contract?.extra?.includes(id))
      .map(job => ({ id: job.id, title: job.title }))
}

/** People on record who could sign for the company. */
function suggestedSigners(call: ReadCall) {
  const { byId, nameOf } = everyone(call)
  const owners = companyOwners(call).map(id => ({
    ...{ name: nameOf(id), title: byId.get(id)?.jobTitle || 'Owner', from: 'People' },
  }))
  const board = boardMembers(call).map(one => ({ ...one, from: 'Company book' }))
  // The board comes first. An owner whose name is exactly that of a board member is left out, so
  // that person appears once, with the entry from the company book.
  return [...board, ...owners.filter(({ name }) => !board.some(one => one.name === name))]
}
