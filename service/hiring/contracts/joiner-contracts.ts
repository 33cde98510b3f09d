/*
 * Shows a person the contracts they were sent and freezes each one as they accept it. A paper is
 * filled from the values kept with the sent contract and the person's present details, and its
 * hash must come back unchanged on acceptance. A second hash, over just the details that the text
 * uses, tells whether an earlier acceptance still holds. Where it doesn't, the paper is filled
 * anew, and accepting it adds a new record and withdraws the old one.
 */
import { createHash } from 'node:crypto'
import { kindLabel } from '../../../model/hiring/contract-kinds'
import { contractBody, contractPaper, withAcceptance } from '../../../model/hiring/contract-paper'
import type { JoinDocument } from '../../../model/hiring/join-document'
import { printedName } from '../../../model/letters/letter'
import { joinNames } from '../../../model/names'
import type { Paper } from '../../../model/papers/paper'
import { mergeFieldsIn } from '../../../model/rich/merge-fields'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { companyOnPaper } from '../../letters'
import { People } from '../../people'
import { noteEvent } from '../applications/trail'
import { personValues } from './fill'
import { contractBrand } from './preview'
import { withdrawContract } from './send-contracts'
import { type SentContract, SentContracts } from './sent-contracts'
import { signedCopy } from './signed-copy'
import { contractSigners } from './signers'

/** What somebody who is joining reads and accepts, in its order: as it stands, or as they accepted it. */
export function joinerContracts(call: ReadCall, personId: string): JoinDocument[] {
  const all = contractsSentTo(call, personId)
  const names = joinNames(all.map(({ name }) => name))
  return all.map(sent => {
    const { id, name, kind, values } = sent
    const { paper, person, accepted } = shownPaper(call, sent)
    const company = companyOnPaper(call)
    // The hash is taken of the paper before withAcceptance adds to it, as acceptContracts does
    // too; otherwise the two would never match. A contract in the state 'viewed' still shows as
    // 'sent' here.
    return {
      ...{ id, name, kindLabel: kindLabel(kind), company: printedName(company) },
      paper: withAcceptance(paper, person, accepted),
      hash: accepted?.hash ?? fingerprint(paper),
      status: accepted ? 'accepted' : 'sent',
      acceptedAt: accepted?.at ?? '',
      person: { legalName: person, email: call.records(People).need(personId).email },
      signers: sent.signers.map(signer => ({ name: signer.name, title: signer.title })),
      summary: SUMMARY.flatMap(([label, key]) => (values[key] ? { label, value: values[key] } : [])),
      accepts: [
        `Everything that ${names} ${all.length > 1 ? 'say' : 'says'}, word for word as shown here`,
        `That accepting here counts as my signature on ${all.length > 1 ? 'them' : 'it'}`,
      ],
    }
  })
}

/**
 * Rows of the summary in the order they are shown. The values are those kept with the sent
 * contract, and a row whose value is empty or absent is left out.
 */
const SUMMARY: [label: string, field: string][] = [
  ['Job', 'job.title'],
  ['Starts', 'job.startDate'],
  ['Ends', 'job.endDate'],
  ['Gross salary a month', 'job.grossSalary'],
  ['Probation', 'job.probation'],
  ['Place of work', 'job.location'],
  ['Working hours', 'job.workingHours'],
  ['Notice', 'job.noticePeriod'],
]

/** Whether they accepted all of them, and the details they gave are still those that stand in them. */
export const areContractsAccepted = (call: ReadCall, personId: string) =>
  contractsSentTo(call, personId).every(sent => isAsAccepted(call, sent))

/**
 * Moves a contract on from 'sent' alone, so reading again keeps the first viewedAt, and an
 * accepted one doesn't fall back to 'viewed'.
 */
export function markContractsRead(call: ChangeCall, personId: string) {
  for (const { id, state } of contractsSentTo(call, personId))
    if (state === 'sent')
      call.records(SentContracts).change(id, { state: 'viewed', viewedAt: call.now.toISOString() })
}

/** Freezes what they accept, once it is what was on their screen; `hashes` holds that of each document. */
export function acceptContracts(
  call: ChangeCall,
  personId: string,
  hashes: Record<string, string>,
  from: { ip: string; device: string },
) {
  // Documents whose acceptance still holds are passed over, so accepting twice with the same
  // details changes nothing.
  const open = contractsSentTo(call, personId).filter(sent => !isAsAccepted(call, sent))
  for (const sent of open) {
    const { paper, person, missing, details } = shownPaper(call, sent)
    const hash = fingerprint(paper)
    // A document whose id isn't in hashes gives undefined here and is refused as stale too.
    if (hashes[sent.id] !== hash)
      refuse('This document has changed since you opened it. Please read it again.', 'stale')
    if (missing.length)
      refuse(
        `${sent.name} isn't complete: ${joinNames(missing)} ${missing.length > 1 ? 'are' : 'is'} missing. Add what is yours in the steps before, and ask ${printedName(companyOnPaper(call))} for the rest.`,
      )
    // This may be a new record with another id. The hashes were looked up by the old id; what
    // follows has to use this one.
    const { id } = renewed(call, sent)
    const at = call.now.toISOString()
    // The paper is sealed as JSON, and shownPaper unseals and parses it again. Keeping details
    // beside it is what lets isAsAccepted notice a later change.
    const frozen = { hash, paper: call.seal(JSON.stringify(paper)), details, document: '' }
    call.records(SentContracts).change(id, {
      state: 'accepted',
      viewedAt: sent.viewedAt || at,
      accepted: { at, name: person, ...from, ...frozen },
    })
    call.later(signedCopy, { id }, { key: id })
    noteEvent(call, sent.application, { kind: 'contract', text: `Accepted ${sent.name}`, by: 'applicant' })
  }
}

/** What was accepted stays as it was: with other details, it is another document. */
function renewed(call: ChangeCall, sent: Rec<SentContract>) {
  // A first acceptance is written on the sent record itself; only one accepted before needs a new
  // record.
  if (!sent.accepted) return sent
  // Leaves out what belongs to the old record: its id, rev and seq, and the acceptance, which must
  // not pass to the new one.
  const { id, rev: _rev, seq: _seq, accepted: _accepted, ...rest } = sent
  const next = call.records(SentContracts).add(rest)
  // The new record has to be added first, since the withdrawal names its id.
  withdrawContract(call, { ...sent, id }, 'Their details changed, and they accepted it anew.', next.id)
  return next
}

/** What somebody signs as their last joining step, in place of the usual agreement. */
export const contractsSentTo = (call: ReadCall, personId: string) =>
  call
    .records(SentContracts)
    .find({ personId }, { by: 'place' })
    .filter(({ state, request, isPast }) => state !== 'withdrawn' && !request && !isPast)

function isAsAccepted(call: ReadCall, sent: Rec<SentContract>) {
  // Without an acceptance the left side is undefined, which never equals a hash, so the contract
  // counts as open.
  return sent.accepted?.details === detailsIn(sent, personValues(call, sent.personId))
}

/** The paper as it was accepted; else as it stands now. */
function shownPaper(call: ReadCall, sent: Rec<SentContract>) {
  const own = personValues(call, sent.personId)
  const person = own['candidate.legalName'] || call.records(People).need(sent.personId).name
  const details = detailsIn(sent, own)
  const { accepted } = sent
  // The frozen paper counts only while the details are the same. Nothing is missing from it, as
  // acceptContracts refuses a paper with gaps. In the other case no acceptance is returned, so
  // joinerContracts shows the contract as 'sent' again.
  if (accepted?.paper && accepted.details === details)
    return { paper: JSON.parse(call.unseal(accepted.paper)) as Paper, person, missing: [], details, accepted }
  return { ...filledPaper(call, sent, own), person, details }
}

/** A sent contract with what is known of its person; without that, their details stand as labels. */
export function filledPaper(call: ReadCall, sent: SentContract, own: Record<string, string> = {}) {
  const { name, kind, doc, layout, values } = sent
  // The person's own details are spread last and win over a value of the same key kept with the
  // contract.
  const { blocks: body, missing } = contractBody(doc, { ...values, ...own }, kind)
  // Pictures of signatures are looked up by the signer's id each time a paper is filled; a signer
  // who is no longer listed gets an empty one.
  const pictures = new Map(contractSigners(call).map(({ id, image }) => [id, image]))
  const signers = sent.signers.map(signer => ({ ...signer, image: pictures.get(signer.id) ?? '' }))
  return { paper: contractPaper({ name, body, layout, signers, ...contractBrand(call) }), missing }
}

/**
 * Hashes the pairs of key and value that the text uses and the person's values hold. If the text
 * uses candidate.legalName but not candidate.phone, a new phone number leaves the hash as it was
 * and the acceptance in force, while a new legal name changes it.
 */
const detailsIn = ({ doc }: SentContract, own: Record<string, string>) =>
  fingerprint([...mergeFieldsIn(doc)].flatMap(key => (key in own ? [[key, own[key]]] : [])))

/** The SHA-256 of what was shown. */
export const fingerprint = (shown: unknown) =>
  createHash('sha256').update(JSON.stringify(shown)).digest('hex')
