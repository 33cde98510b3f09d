import type { EntryDetail } from '../../../model/money/entry'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { RECEIPT_OVER } from '../books'
import { partyNames } from '../contacts/parties'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { hasMoney } from '../rights'
import { changeObstacle } from './entry-rights'
import { shownLine } from './preview-entry'
import { Proofs, proofsOf } from './proofs'

export function entryDetail(call: ReadCall, id: string): EntryDetail {
  const journal = call.records(Journals).need(id)
  const numberOf = (other: string) => (other ? (call.records(Journals).get(other)?.no ?? '') : '')
  const nameOf = partyNames(call)
  const mayRecord = hasMoney(call, 'lead')
  const why = changeObstacle(call, journal) ?? ''
  const { no, shape, dir, intent, card, date, ref, text, what, amount } = journal
  return {
    ...{ id, no, shape, dir, intent, card, date, ref, what, memo: text, amount_p: amount },
    documents: proofsOf(call, id),
    changed_from: numberOf(journal.corrects),
    changed_to: numberOf(journal.correctedBy),
    undone_by: numberOf(journal.reversedBy),
    receipt_over_p: poisha(RECEIPT_OVER),
    can: {
      change: mayRecord && !why && shape !== 'bank',
      delete: mayRecord && !why,
      evidence: mayRecord,
      why: mayRecord ? why : '',
    },
    lines: call
      .records(Lines)
      .find({ journal: id })
      .map(line => ({ ...shownLine(line), party: nameOf(line.party), text: line.text })),
    history: historyOf(call, journal),
  }
}

function historyOf(call: ReadCall, journal: Rec<Journal>) {
  const { nameOf } = everyone(call)
  const event = ({ by, at }: { by: string; at: string }, what: string) => ({
    what,
    at,
    who: nameOf(by) || 'VexoKX',
  })
  const undoing = journal.reversedBy ? call.records(Journals).get(journal.reversedBy) : undefined
  const proofs = call.records(Proofs).find({ journal: journal.id })
  return [
    event(journal, journal.corrects ? `Recorded in place of another: ${journal.why}` : 'Recorded'),
    ...proofs.map(proof => event(proof, 'Proof added')),
    ...(undoing ? [event(undoing, `${journal.correctedBy ? 'Corrected' : 'Deleted'}: ${journal.why}`)] : []),
  ].sort((one, other) => (one.at < other.at ? 1 : -1))
}
