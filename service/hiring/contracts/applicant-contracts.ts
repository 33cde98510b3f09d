/*
 * Lists, resends, withdraws and corrects the contracts that an approved applicant was sent, and
 * serves them as PDFs. Calls that name an application pass through followed, which checks that the
 * caller may edit its job, and needSent then ties a contract's id to that application. Changes go
 * to the SentContracts records first; after that the person hears of them by mail, by a reopened
 * joining step or by a sign request, and the caller gets the list anew. Where a sign request was
 * made, its id stays on the record, so that hearOfSignedContract can find the contract when
 * signing ends and end the one that it corrects.
 */
import type { Events } from '../../../model/events'
import { withAcceptance } from '../../../model/hiring/contract-paper'
import type { ApplicantContract } from '../../../model/hiring/contracts'
import { RUNS_HIRING } from '../../../model/hiring/rights'
import type { FileData } from '../../../model/kernel/files'
import { joinNames } from '../../../model/names'
import { type Block, mm } from '../../../model/papers/paper'
import { LEARNS_PAY } from '../../../model/payroll/rights'
import { hasStarted } from '../../../model/people/person'
import { signaturePlace, signingDayPlace } from '../../../model/signing/signature-places'
import { Documents } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { openedFileData } from '../../kernel/files/file-data'
import { mail } from '../../kernel/mail'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { refuse } from '../../kernel/refusal'
import { checkRight, hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { askAgain, checkIsNotOneself, everyone, isPeopleAdmin, People } from '../../people'
import { createSignRequest } from '../../signing'
import { applicantPage } from '../applications/application-links'
import { Applications, type StoredApplication } from '../applications/applications'
import { notePromised } from '../applications/promised-grade'
import { noteEvent } from '../applications/trail'
import { checkMayEdit } from '../jobs/job-view'
import { Jobs } from '../jobs/jobs'
import { Contracts } from './contracts'
import { personValues } from './fill'
import { filledPaper, fingerprint } from './joiner-contracts'
import { gapsIn, latestContracts, sendContract, sendContracts, withdrawContract } from './send-contracts'
import { type SentContract, SentContracts } from './sent-contracts'

/** Signed contracts lie in people's records, and are opened by whoever answers for those. */
const opensSigned = (call: ReadCall) => isPeopleAdmin(call) && hasRight(call, LEARNS_PAY)

/** What an applicant was sent: those in force, or the last ones once all were withdrawn. */
export function applicantContracts(call: ReadCall, application: string): ApplicantContract[] {
  // Called for its checks alone, so that nothing is read for a caller who may not edit the job.
  followed(call, application)
  const latest = latestContracts(call, application)
  const all = latest.length ? latest : call.records(SentContracts).find({ application }, { by: 'place' })
  // Leaves out what gave way to another: if A was replaced by B, and B was withdrawn with nothing
  // in its place, only B is listed.
  const last = all.filter(({ replacedBy }) => !replacedBy)
  const { nameOf } = everyone(call)
  return last.map(sent => {
    // Accepted and withdrawn are unset until they happen, hence the empty strings below. Gaps are
    // looked for only while the contract waits. The download is a draft at first; once accepted it
    // needs both a filed document and a caller who may open signed contracts.
    const { id, name, version, state, sentAt, viewedAt, accepted, withdrawn } = sent
    return {
      ...{ id, name, version, status: state, sentAt, viewedAt, sentBy: nameOf(sent.sentBy) },
      ...{ acceptedAt: accepted?.at ?? '', acceptedName: accepted?.name ?? '' },
      ...{ acceptedIp: accepted?.ip ?? '', hash: accepted?.hash ?? '' },
      ...{ withdrawnBy: nameOf(withdrawn?.by), withdrawnAt: withdrawn?.at ?? '' },
      withdrawnReason: withdrawn?.reason ?? '',
      gaps: accepted || withdrawn ? [] : gapsIn(sent),
      download: accepted ? Boolean(accepted.document) && opensSigned(call) : true,
      isPast: Boolean(sent.isPast),
    }
  })
}

/** Somebody's application, for those who agree on terms with them: its reviewers learn nobody's pay. */
function followed(call: ReadCall, id: string) {
  const application = call.seen(Applications).need(id)
  checkMayEdit(call, call.records(Jobs).need(application.job))
  return application
}

/**
 * Loads a sent contract and refuses one of another application. The checks in followed cover the
 * application only, so without this an id from elsewhere could be opened or withdrawn beside an
 * application of one's own.
 */
function needSent(call: ReadCall, application: string, id: string) {
  const sent = call.records(SentContracts).need(id)
  if (sent.application !== application) refuse('This contract was sent to somebody else.', 'notfound')
  return sent
}

/** The job's contracts as they stand now take the place of those that aren't signed yet. */
export function sendAgain(call: ChangeCall, id: string) {
  const application = followed(call, id)
  const { personId, job } = application
  // The papers are filled from and signed by this person's record, so an approved application that
  // isn't tied to one is refused too.
  if (application.status !== 'approved' || !personId)
    refuse('Contracts go to people who were approved. Approve this application first.')
  // Withdrawing and correcting ask the same: whoever edits the job can't act on a contract of
  // their own.
  checkIsNotOneself(call, personId)
  // Read before the new ones are added, as the loop below withdraws what is in this list and must
  // not meet those just sent.
  const before = latestContracts(call, id)
  // These are ids of the library's contracts, not of what was sent. With a signed letter and an
  // agreement that still waits, only the agreement goes out again.
  const signed = before.filter(({ state }) => state === 'accepted').map(({ contract }) => contract)
  const sent = sendContracts(call, { application: id, job, person: personId }, signed)
  // Refused before the loop, so that the waiting contracts stay in force when nothing would take
  // their place.
  if (!sent.length) refuse('There is nothing new to send: choose a contract for the job first, under Terms.')
  for (const old of before) {
    if (old.state === 'accepted') continue
    // Each old one points to the first of the new, also where the job no longer uses its contract
    // and it has no counterpart among them.
    withdrawContract(call, old, 'Sent again with the current terms.', sent[0]?.id)
    const { corrects } = old
    const next = sent.find(({ contract }) => contract === old.contract)
    // A correction that still waits hands on what it corrects. Without this, signing the newer one
    // would leave the earlier signed contract in force beside it, since endCorrected goes by this
    // field.
    if (corrects && next) call.records(SentContracts).change(next.id, { corrects })
  }
  ask(call, application, sent, {
    subject: `${joinNames(sent.map(({ name }) => name))}: ready to read`,
    lines: [
      `${companyDetails(call).name} has sent you a new version of ${sent.length > 1 ? 'your documents' : 'your contract'}. It takes the place of the one you had.`,
      'Read it in peace, and accept it when all is right.',
    ],
    button: 'Read it',
  })
  return applicantContracts(call, id)
}

/** Takes one back; of a signed one, the signed copy is kept, marked as withdrawn. */
export function withdrawSent(call: ChangeCall, id: string, contract: string, reason: string) {
  const application = followed(call, id)
  const sent = needSent(call, id, contract)
  if (sent.state === 'withdrawn') refuse('This contract is withdrawn already.', 'stale')
  checkIsNotOneself(call, sent.personId)
  // Editing the job is enough to take back a contract that waits; once it is accepted, the right
  // to run hiring is needed as well.
  if (sent.state === 'accepted') checkRight(call, RUNS_HIRING)
  withdrawContract(call, sent, reason)
  noteEvent(call, id, { kind: 'contract', text: `Withdrew ${sent.name}: ${reason}` })
  // The mail says that there is nothing to sign, which fits only a contract that still waited.
  if (sent.state !== 'accepted')
    tell(call, application, {
      subject: `${sent.name} is withdrawn`,
      lines: [
        `${companyDetails(call).name} has taken back ${sent.name}, so there is nothing for you to sign in it.`,
        'If that surprises you, please talk to whoever hired you.',
      ],
    })
  return applicantContracts(call, id)
}

/**
 * Replaces a signed contract with its current version and the job's current terms, to be signed anew. Whoever works here
 * already may decline that, so what they signed counts until then.
 */
export function reissueSent(call: ChangeCall, id: string, contract: string, reason: string) {
  const application = followed(call, id)
  const sent = needSent(call, id, contract)
  if (sent.state !== 'accepted') refuse('Only a signed contract is corrected. Send this one again instead.')
  if (sent.isPast)
    refuse('They were hired anew since then. Correct the contract of their latest application.', 'stale')
  // A signed contract with a waiting correction is still accepted, but no longer among the latest.
  // A second correction therefore stops here until the first is declined or withdrawn.
  if (!latestContracts(call, id).some(one => one.id === sent.id))
    refuse('A corrected version waits for their signature already. Send that one again instead.', 'stale')
  checkIsNotOneself(call, sent.personId)
  const { personId, place } = sent
  // the papers beside the contract promise no pay
  if (place === 0) notePromised(call, { application: id, job: application.job })
  // Takes the contract as the library has it now, but the place of the old one, by which the list
  // is ordered.
  const corrected = sendContract(
    call,
    { application: id, job: application.job, person: personId },
    call.records(Contracts).need(sent.contract),
    place,
  )
  // Who corrected it and why are kept on the new record, because the signed one is withdrawn only
  // later, in endCorrected, when the signature comes in. For somebody who hasn't started, that
  // happens at once.
  if (hasStarted(call.records(People).need(personId)))
    call
      .records(SentContracts)
      .change(corrected.id, { corrects: { id: sent.id, reason, by: call.actor?.id ?? '' } })
  else withdrawContract(call, sent, reason, corrected.id)
  noteEvent(call, id, { kind: 'contract', text: `Corrected ${sent.name}: ${reason}` })
  ask(call, application, [corrected], {
    subject: `${sent.name}: a corrected version to read`,
    lines: [`${sent.name} was corrected: read the new version and accept it.`],
    button: 'Read it',
  })
  return applicantContracts(call, id)
}

/** Whoever works here signs as any other paper what a joiner finds in their steps. */
function ask(
  call: ChangeCall,
  application: Rec<StoredApplication>,
  contracts: Rec<SentContract>[],
  told: Required<Told>,
) {
  // Somebody at work gets a sign request for each contract, and the prepared words go unused.
  // Somebody whose steps are submitted has the Contract step opened again, with the same lines as
  // its note. The others get a mail that leads to their application's page.
  const person = call.records(People).need(application.personId)
  if (hasStarted(person)) for (const one of contracts) askToSign(call, one)
  else if (person.status === 'Submitted')
    askAgain(call, person.id, { topics: ['Contract'], note: told.lines.join(' ') }, told)
  else tell(call, application, told)
}

/**
 * Fills the contract with the person's own values, adds the places to sign and asks that person
 * alone. The request's id must end up on the sent record: hearOfSignedContract finds the contract
 * by nothing else.
 */
function askToSign(call: ChangeCall, sent: Rec<SentContract>) {
  const { id, name, personId } = sent
  const { paper, missing } = filledPaper(call, sent, personValues(call, personId))
  if (missing.length) refuse(`${name} still lacks ${joinNames(missing)}.`)
  // Taken before the places to sign are added, so it stands for the contract's own paper. It waits
  // on the record and becomes the hash of the acceptance.
  const hash = fingerprint(paper)
  const request = createSignRequest(call, {
    paper: { ...paper, blocks: [...paper.blocks, ...placeToSign(personId)] },
    signers: [personId],
    title: name,
    filing: { type: 'contract', personId, module: 'hiring' },
    // it holds what only their locked file tells
    askedAs: { role: 'admin', area: 'people' },
  })
  call.records(SentContracts).change(id, { request: { id: request, hash } })
}

/**
 * The blocks that close the paper: the signature, set 8 mm below the text, and the line with the
 * day. Both carry the person's id, which ties them to that signer.
 */
const placeToSign = (person: string): Block[] => [
  { ...signaturePlace(person), above: mm(8) },
  { kind: 'text', runs: [signingDayPlace(person, 'Accepted by')] },
]

/**
 * Takes in the end of any sign request. Those for other papers match no record and are passed
 * over, and so is a contract withdrawn in the meantime, which must not turn into an accepted one.
 * Any end but done withdraws this contract alone, so the one that it was to correct stays in
 * force.
 */
export function hearOfSignedContract(
  call: ChangeCall,
  { request, status, document }: Events['signing.ended'],
) {
  const sent = call.records(SentContracts).first({ 'request.id': request })
  if (!sent || sent.state === 'withdrawn') return
  if (status !== 'done') {
    withdrawContract(call, sent, 'It wasn’t signed.')
    return
  }
  // One moment serves for both times: whoever signs through a request may never have been noted as
  // having viewed the contract.
  const at = call.now.toISOString()
  const { name } = call.records(People).need(sent.personId)
  call.records(SentContracts).change(sent.id, {
    state: 'accepted',
    viewedAt: sent.viewedAt || at,
    accepted: { at, name, ip: '', device: '', hash: sent.request?.hash ?? '', details: '', document },
  })
  endCorrected(call, sent)
}

/**
 * Withdraws the signed contract that the newly signed one takes the place of. Nothing happens
 * where it corrects none, or where the earlier one is no longer accepted.
 */
function endCorrected(call: ChangeCall, { id, corrects }: SentContract & { id: string }) {
  if (!corrects) return
  const before = call.records(SentContracts).need(corrects.id)
  // The call at hand belongs to the end of signing, so the withdrawal is put in the name of
  // whoever made the correction. If no such member is found, the call's own name stands.
  const corrector = call.member(corrects.by)
  if (before.state === 'accepted')
    withdrawContract(corrector ? call.inNameOf(corrector) : call, before, corrects.reason, id)
}

/**
 * The words of a message. The button may be left out, as for a withdrawal, and the mail then has
 * no link; ask requires it.
 */
interface Told {
  subject: string
  lines: string[]
  button?: string
}

/** Their application's page leads on to their joining steps. */
function tell(call: ChangeCall, applicant: StoredApplication, { subject, lines, button }: Told) {
  const url = applicantPage(call, applicant)
  mail(call, { to: applicant.email, subject, lines, ...(button && { button: { label: button, url } }) })
}

/** A signed one as it was signed; before that, a draft in which the person's own details stand as labels. */
export async function applicantPdf(call: ReadCall, id: string, contract: string): Promise<FileData> {
  // The list is fetched for its check of rights too. An empty contract id stands for the first one
  // in it.
  const [first] = applicantContracts(call, id)
  const sent = needSent(call, id, contract || (first?.id ?? ''))
  // Goes by the acceptance and not by the state, so a contract that was signed and later withdrawn
  // still gives its signed copy.
  if (!sent.accepted) {
    const { paper } = filledPaper(call, sent)
    return paperPdf(withAcceptance(paper, ''), `${sent.name} (draft)`, call.now)
  }
  // The list's download flag only tells the screen what to offer; the refusal itself has to happen
  // here.
  if (!opensSigned(call)) refuse('Signed contracts are for owners and People admins.', 'forbidden')
  const { file } = call.records(Documents).get(sent.accepted.document) ?? {}
  return file
    ? openedFileData(call, file)
    : refuse('The signed copy is still being written. Try again in a minute.')
}
