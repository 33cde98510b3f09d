import type { Events } from '../../../model/events'
import { PERSONAL_LABELS } from '../../../model/hiring/contract-fields'
import { contractBody } from '../../../model/hiring/contract-paper'
import { joinNames } from '../../../model/names'
import { takeBackDocument } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { People } from '../../people'
import { stopSigning } from '../../signing'
import { notePromised } from '../applications/promised-grade'
import { noteEvent } from '../applications/trail'
import { Jobs, type StoredJob } from '../jobs/jobs'
import { Contracts, type StoredContract } from './contracts'
import { companyValues, jobValues, sendingValues } from './fill'
import { type SentContract, SentContracts } from './sent-contracts'
import { signersOf } from './signers'

interface Hired {
  application: string
  job: string
  person: string
}

/** Gives somebody who was approved the job's contracts as they stand now, but for those in `except`. */
export function sendContracts(call: ChangeCall, { application, job, person }: Hired, except: string[] = []) {
  endEarlier(call, person, application)
  const chosen = contractsOf(call, call.records(Jobs).need(job))
  // whoever signed the contract itself keeps what it promises
  if (!except.includes(chosen[0]?.id ?? '')) notePromised(call, { application, job })
  const sent = chosen.flatMap((contract, place) =>
    except.includes(contract.id) ? [] : sendContract(call, { application, job, person }, contract, place),
  )
  if (sent.length)
    noteEvent(call, application, {
      kind: 'contract',
      text: `Sent ${sent.map(({ name }) => name).join(', ')}`,
    })
  return sent
}

/** What whoever is hired for a job is sent, the contract itself first. */
export function contractsOf(call: ReadCall, { settings: { contract } }: Pick<StoredJob, 'settings'>) {
  const { templateId, extra = [] } = contract ?? {}
  return (templateId ? [templateId, ...extra] : []).flatMap(id => call.records(Contracts).get(id) ?? [])
}

export function sendContract(
  call: ChangeCall,
  { application, job, person }: Hired,
  contract: Rec<StoredContract>,
  place: number,
): Rec<SentContract> {
  const { id, name, kind, version, doc, layout } = contract
  const { startDate, jobTitle } = call.records(People).need(person)
  const terms = call.records(Jobs).need(job)
  const signers = signersOf(call, contract)
  const sent = call.records(SentContracts).add({
    ...{ application, personId: person, contract: id, name, kind, version, place, doc, layout },
    signers: signers.map(signer => ({ id: signer.id, name: signer.name, title: signer.title })),
    values: {
      ...companyValues(call),
      ...sendingValues(call, name, signers),
      ...jobValues(
        call,
        { ...terms, title: jobTitle || terms.title },
        { kind, terms: terms.settings.contract?.terms, start: startDate },
      ),
    },
    state: 'sent',
    ...{ sentBy: call.actor?.id ?? '', sentAt: call.now.toISOString(), viewedAt: '' },
  })
  checkIsWhole(sent)
  return sent
}

/** Whoever gets it couldn't accept it, and would learn so in their last step. */
function checkIsWhole(sent: SentContract) {
  const gaps = gapsIn(sent)
  if (!gaps.length) return
  const isOne = gaps.length === 1
  refuse(
    `${sent.name} isn't complete: ${joinNames(gaps)} ${isOne ? 'is' : 'are'} missing. Open the job's Contract tab and fill ${isOne ? 'it' : 'them'} in, or choose “No contract” there.`,
  )
}

/** What no detail of theirs will fill. */
export const gapsIn = ({ doc, values, kind }: SentContract) =>
  contractBody(doc, values, kind).missing.filter(label => !PERSONAL_LABELS.has(label))

/** Whoever comes back joins with the contracts of this time. */
function endEarlier(call: ChangeCall, personId: string, application: string) {
  const earlier = call
    .records(SentContracts)
    .find({ personId })
    .filter(one => one.application !== application && one.state !== 'withdrawn')
  for (const one of earlier)
    if (one.state === 'accepted') call.records(SentContracts).change(one.id, { isPast: true })
    else withdrawContract(call, one, 'They were hired anew.')
}

/** It stays on record with the reason, as does its signed copy; nobody signs it any more. */
export function withdrawContract(call: ChangeCall, sent: Rec<SentContract>, reason: string, replacedBy = '') {
  const withdrawn = call.records(SentContracts).change(sent.id, {
    state: 'withdrawn',
    withdrawn: { by: call.actor?.id ?? '', at: call.now.toISOString(), reason },
    ...(replacedBy && { replacedBy }),
  })
  if (sent.request) stopSigning(call, sent.request.id)
  if (sent.accepted?.document) takeBackDocument(call, sent.accepted.document, reason)
  return withdrawn
}

export const contractsInForce = (call: ReadCall, application: string) =>
  call
    .records(SentContracts)
    .find({ application }, { by: 'place' })
    .filter(({ state }) => state !== 'withdrawn')

/** Without signed ones whose corrected version waits: those count until it is signed, and nothing is done about them. */
export function latestContracts(call: ReadCall, application: string) {
  const inForce = contractsInForce(call, application)
  const corrected = new Set(inForce.map(({ corrects }) => corrects?.id))
  return inForce.filter(({ id }) => !corrected.has(id))
}

/** They don't join after all. */
export function withdrawAll(call: ChangeCall, { application, reason }: Events['offer.withdrawn']) {
  for (const sent of contractsInForce(call, application)) withdrawContract(call, sent, reason)
}
