/*
 * Ties papers in Documents to entries in the books. Each tie is kept twice, as a Proofs record and
 * as a link on the document, so adding and removing must touch both. After either, weighProofs
 * passes the kinds that are left to the entry's payment, which is why it runs last. A proof that
 * is taken off stays on record with its reason in `removed`; an empty `removed` marks those that
 * still count.
 */
import { monthYear } from '../../../model/dates'
import type { EntryDocument } from '../../../model/money/entry'
import type { NewProof } from '../../../model/money/methods'
import type { Paper, ProofKind } from '../../../model/money/proof'
import { provenTasks } from '../../compliance'
import {
  type Document,
  Documents,
  fileDocument,
  fileUpload,
  isEditable,
  linkDocument,
  ownFile,
  seenDocument,
  unlinkDocument,
  versionIds,
} from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { Files } from '../../kernel/files/stored-file'
import { refuse } from '../../kernel/refusal'
import { kind, type Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { isClosed } from '../close/month-records'
import { Journals } from '../ledger/ledger-records'
import { needsProof, notePayment, Payments } from '../ledger/payments'

/** A paper that proves an entry; it lies in Documents, once for however many entries. */
interface Proof {
  journal: string
  /**
   * May be the id of an earlier version of the document, so unlinkProof searches by all version
   * ids.
   */
  document: string
  kind: ProofKind
  /**
   * Empty when the call has no actor.
   */
  by: string
  at: string
  /** why it was taken off again */
  removed: string
}

export const Proofs = kind<Proof>('acc_proof', {
  area: 'money',
  history: true,
  columns: ['journal', 'document', 'removed'],
  indexes: [['journal'], ['document'], ['removed', 'document']],
})

/**
 * Several kinds share one type: a statement and an advice are both filed as `bank_statement`. The
 * kind cannot be read back from the document, so the proof keeps its own.
 */
export const DOCUMENT_TYPES: Record<ProofKind, string> = {
  receipt: 'bill',
  invoice: 'invoice',
  statement: 'bank_statement',
  agreement: 'deal',
  challan: 'challan',
  advice: 'bank_statement',
  other: 'other',
}

/** A new file is stored once, in Documents; one from there is linked. */
export function attachProof(
  call: ChangeCall,
  journal: string,
  proof: NewProof,
  file: ReceivedFile | undefined,
) {
  const { what } = call.records(Journals).need(journal)
  const { kind } = proof
  const document = paperFrom(call, proof, file, { kind, title: what })
  // Uploading the same file twice can lead to the same document, and then nothing is added and
  // `already` is true.
  const already = !proveEntry(call, journal, { document, kind })
  return {
    already,
    compliance: provenTasks(call).filter(({ can, paper }) => can && paper.id === document).length,
  }
}

/** Whether it is news that the document proves the entry. */
export function proveEntry(
  call: ChangeCall,
  journal: string,
  { document, kind }: Pick<Proof, 'document' | 'kind'>,
) {
  // The kind is not compared: a paper that proves the entry as a receipt is not added again as an
  // invoice. One that was taken off has a reason in `removed`, so it can be attached anew.
  if (call.records(Proofs).first({ journal, document, removed: '' })) return false
  const [by, at] = [call.actor?.id ?? '', call.now.toISOString()]
  addProof(call, { journal, document, kind, removed: '', by, at })
  weighProofs(call, journal)
  return true
}

/**
 * Does not look for duplicates and does not weigh: proveEntry checks first, and carryProofs adds
 * several before it weighs once.
 */
function addProof(call: ChangeCall, proof: Proof) {
  const { journal, document } = proof
  const { no, what } = call.records(Journals).need(journal)
  call.records(Proofs).add(proof)
  linkDocument(call, document, { kind: 'acc_journal', ref: journal, label: `${no} · ${what}` })
}

export const proofKinds = (call: ReadCall, journal: string) =>
  call
    .records(Proofs)
    .find({ journal, removed: '' })
    .map(({ kind }) => kind)

/** How far papers prove a payment by now. */
function weighProofs(call: ChangeCall, id: string) {
  const journal = call.records(Journals).need(id)
  // Runs after removals too, so a payment is judged by the papers it has now and not by those it
  // once had.
  if (needsProof(journal) && call.records(Payments).get(id)) notePayment(call, journal, proofKinds(call, id))
}

interface Named {
  kind: ProofKind
  /**
   * Used only for a new document; one that is there already keeps its title.
   */
  title: string
}

/** The document that a paper is: filed now, or there already. */
export const paperFrom = (call: ChangeCall, paper: Paper, file: ReceivedFile | undefined, named: Named) =>
  file ? filePaper(call, file, named) : oldDocument(call, paper, named.kind)

export function filePaper(call: ChangeCall, file: ReceivedFile, { kind, title }: Named) {
  // A known file takes the same path as a picked document, with the same checks.
  const known = sameDocument(call, file)
  return known ? oldDocument(call, { doc_id: known.id }, kind) : newDocument(call, file, kind, title).id
}

/** The same file is kept once, however often somebody uploads it; what everybody reads in Documents stays theirs. */
function sameDocument(call: ReadCall, { sha256 }: ReceivedFile) {
  const same = call.records(Files).find({ sha256 })
  // One content can be stored under several file ids, so a document holding any of them will do.
  // If the only match belongs to a person, or is a hub document open to everyone, the upload
  // becomes a document of its own.
  const file = { in: same.map(({ id }) => id) }
  return call
    .seen(Documents)
    .find({ file, personId: '', status: 'filed' })
    .find(({ module, access }) => module === 'accounting' || (module === 'hub' && access !== 'everyone'))
}

const newDocument = (call: ChangeCall, file: ReceivedFile, kind: ProofKind, title: string) =>
  fileDocument(call, {
    ...ownFile(call, file),
    ...{
      title,
      type: DOCUMENT_TYPES[kind],
      personId: '',
      access: 'owners',
      module: 'accounting',
      by: call.me.id,
    },
  })

function oldDocument(call: ChangeCall, paper: Paper, kind: ProofKind) {
  if (!('doc_id' in paper)) return refuse('Pick a file.')
  const document = seenDocument(call, paper.doc_id)
  const { id, personId, status } = document
  // Using a paper that is still in review files it. One that is past review is taken as it stands,
  // unless it belongs to a person.
  if (status === 'review') fileWaiting(call, document, DOCUMENT_TYPES[kind])
  else if (personId) refuse('This paper belongs to a person’s record. Upload a copy of your own.')
  return id
}

/** An upload that somebody uses needs no sorting any more; what it is, the use tells where nothing else does. */
export function fileWaiting(call: ChangeCall, document: Rec<Document>, type: string) {
  if (!isEditable(call, document)) refuse('It waits in To sort. Whoever sent it files it first.', 'forbidden')
  const { suggest } = document
  // A suggested type stands unless it is missing or `other`. A paper suggested as `bank_statement`
  // keeps that when used as a receipt, while one suggested as `other` becomes a `bill`.
  const isClear = suggest?.type && suggest.type !== 'other'
  fileUpload(call, { ...document, suggest: { ...suggest, ...(!isClear && { type }) } }, '')
}

export function unlinkProof(call: ChangeCall, journal: string, document: string, why: string) {
  const proof = call
    .records(Proofs)
    .first({ journal, document: { in: versionIds(call, document) }, removed: '' })
  if (!proof) return refuse('This document was taken off already.', 'stale')
  const { date, posted } = call.records(Journals).need(journal)
  // Holds for posted entries only; one that still waits can lose a paper even if its month is
  // closed.
  if (posted && isClosed(call, date)) refuse(`${monthYear(date)} is closed, and its papers stay with it.`)
  // `why` must not be empty: it is what marks the proof as removed, and the weighing below reads
  // that mark.
  call.records(Proofs).change(proof.id, { removed: why }, why)
  unlinkDocument(call, document, { kind: 'acc_journal', ref: journal }, why)
  weighProofs(call, journal)
}

export function proofsOf(call: ReadCall, journal: string): EntryDocument[] {
  const { nameOf } = everyone(call)
  return call
    .records(Proofs)
    .find({ journal, removed: '' })
    .flatMap(({ document, kind, by }) => {
      // A proof whose document is not found is left out here, though countProofs still counts it.
      const paper = call.records(Documents).get(document)
      return paper ? [{ id: document, title: paper.title, kind, by: nameOf(by) }] : []
    })
}

/**
 * Entries without a live proof have no key in the map, so callers get undefined for them and not
 * zero.
 */
export const countProofs = (call: ReadCall, journals: string[]) =>
  new Map(
    call
      .records(Proofs)
      .totals(['journal'], { where: { journal: { in: journals }, removed: '' } })
      .map(({ journal, count }) => [String(journal), count]),
  )

/** The proofs of an entry go on with the one that takes its place. */
export function carryProofs(call: ChangeCall, from: string, to: string) {
  const proofs = call.records(Proofs).find({ journal: from, removed: '' })
  // Without its `id`, `rev` and `seq` each copy becomes a record of its own, while who attached it
  // and when are kept. The originals stay with the old entry.
  for (const { id: _id, rev: _rev, seq: _seq, ...proof } of proofs) addProof(call, { ...proof, journal: to })
  weighProofs(call, to)
  return proofs.length > 0
}
