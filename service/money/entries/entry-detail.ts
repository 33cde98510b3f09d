/*
 * Puts together the full view of one entry: its facts, where it came from, its lines, its history
 * and what the caller may do with it. `entryDetail` loads the journal once and hands that record
 * to `sourceOf`, `linesOf` and `historyOf`, which find bank lines, ledger or held lines, proofs
 * and requests through the ids in it. Links to other journals are ids in the record and leave here
 * as entry numbers.
 */
import type { EntryDetail } from '../../../model/money/entry'
import { RECORDS_MONEY } from '../../../model/money/rights'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { bankLinesOf } from '../bank/bank-records'
import { RECEIPT_OVER } from '../books'
import { partyNames } from '../contacts/parties'
import { isOtherCertificate } from '../invoices/certificates'
import { DISCARDED, type Journal, Journals, Lines } from '../ledger/ledger-records'
import type { LineDraft } from '../ledger/post'
import { heldLines, Requests } from '../ledger/requests'
import { unseenPay, withoutPay } from '../ledger/unseen-pay'
import { Places } from '../places/place-records'
import { changeObstacle } from './entry-rights'
import { shownLine } from './preview-entry'
import { Proofs, proofsOf } from './proofs'

export function entryDetail(call: ReadCall, id: string): EntryDetail {
  const journal = call.records(Journals).need(id)
  // An empty id and an id that finds no journal both give '', so a missing link shows as blank.
  const numberOf = (other: string) => (other ? (call.records(Journals).get(other)?.no ?? '') : '')
  const nameOf = partyNames(call)
  const mayRecord = hasRight(call, RECORDS_MONEY)
  // An empty reason means that nothing stands in the way. Only callers who may record get to see a
  // reason; for others `can` is false throughout and its `why` stays empty. Even without an
  // obstacle, the shapes bank, opening, loan and invoice can be deleted but not changed, while
  // adding evidence doesn't depend on the obstacle at all.
  const why = changeObstacle(call, journal) ?? ''
  const { no, shape, dir, intent, card, date, ref, text, what, amount } = journal
  return {
    ...{ id, no, shape, dir, intent, card, date, ref, what, memo: text, amount_p: amount },
    place: (journal.place && call.records(Places).get(journal.place)?.name) || '',
    documents: proofsOf(call, id),
    source: sourceOf(call, journal),
    changed_from: numberOf(journal.corrects),
    changed_to: numberOf(journal.correctedBy),
    undone_by: numberOf(journal.reversedBy),
    waits: journal.reversedBy === DISCARDED ? 'discarded' : journal.posted ? '' : 'approval',
    late_for: journal.lateFor ?? '',
    receipt_over_p: poisha(RECEIPT_OVER),
    can: {
      change: mayRecord && !why && !['bank', 'opening', 'loan', 'invoice'].includes(shape),
      delete: mayRecord && !why,
      evidence: mayRecord,
      why: mayRecord ? why : '',
    },
    lines: linesOf(call, journal).map(line => ({
      ...shownLine(call, line),
      ...{ party: nameOf(line.party ?? ''), text: line.text ?? '' },
    })),
    history: historyOf(call, journal),
  }
}

function sourceOf(call: ReadCall, journal: Rec<Journal>): EntryDetail['source'] {
  const { id, shape, reverses } = journal
  // This has to come before the shape is looked at, or such a certificate would get the general
  // words of its shape from `CAME_FROM`.
  if (isOtherCertificate(call, journal)) return { words: 'From a VAT certificate (6.6)', bank: [] }
  const bank = bankLinesOf(call, [id])
    .filter(({ state }) => state === 'sorted')
    .map(({ id, description, place, date, amount }) => {
      const { name, currency } = call.records(Places).need(place)
      return { id, description, place: name, value_date: date, amount_p: amount, currency }
    })
  const undone = reverses && call.records(Journals).get(reverses)
  // The number of the undone entry wins over bank lines, and those win over the shape. The bank
  // lines are returned whichever words are chosen.
  const words = undone ? `Undoes ${undone.no}` : bank.length ? 'From a bank statement' : CAME_FROM[shape]
  return { words, bank }
}

const CAME_FROM: Record<Journal['shape'], string> = {
  quick: 'Recorded by hand',
  founder: 'Recorded by hand, as founder money',
  bank: 'From a bank statement',
  opening: 'From the opening balances',
  loan: 'From costs that a director paid',
  terms: 'From the terms of founder money',
  reversal: 'Undoes another entry',
  salary: 'From approved salaries',
  manual: 'Written as a journal',
  invoice: 'From an invoice',
  shares: 'From the company book',
}

/** An entry that waits for approval has no sides in the books yet. */
function linesOf(call: ReadCall, journal: Rec<Journal>): LineDraft[] {
  const { id, posted, request } = journal
  // Without a request there is nothing held to read, so an unposted journal of that sort is also
  // looked up in the ledger.
  if (posted || !request) return withoutPay(call.records(Lines).find({ journal: id }), unseenPay(call))
  // A line with zero taka but some foreign money stays; it is dropped only when both are zero.
  return heldLines(call, journal).filter(({ net, fc }) => net || fc)
}

function historyOf(call: ReadCall, journal: Rec<Journal>) {
  const { nameOf } = everyone(call)
  const event = ({ by, at }: { by: string; at: string }, what: string) => ({
    what,
    at,
    who: nameOf(by) || 'VexoKX',
  })
  // `reversedBy` is what brings the last event into the history; `correctedBy` only decides
  // whether it reads as corrected or deleted.
  const undoing = journal.reversedBy ? call.records(Journals).get(journal.reversedBy) : undefined
  const proofs = call.records(Proofs).find({ journal: journal.id })
  return [
    event(journal, journal.corrects ? `Recorded in place of another: ${journal.why}` : 'Recorded'),
    ...approvalOf(call, journal).map(({ by, at, what }) => event({ by, at }, what)),
    ...proofs.map(proof => event(proof, 'Proof added')),
    ...(undoing ? [event(undoing, `${journal.correctedBy ? 'Corrected' : 'Deleted'}: ${journal.why}`)] : []),
  ].sort((one, other) => (one.at < other.at ? 1 : -1))
}

/**
 * Gives a list of one event or none, so that the history can spread it: no request, or one still
 * undecided, adds nothing.
 */
function approvalOf(call: ReadCall, { request }: Journal) {
  const { decided, state } = (request && call.records(Requests).get(request)) || {}
  if (!decided) return []
  return [{ ...decided, what: state === 'approved' ? 'Approved' : `Not approved: ${decided.why}` }]
}
