/*
 * Puts entries into the books, and corrects or deletes them by reversal instead of overwriting. A
 * new entry is built from its card, checked against bills already paid, posted, and then handed to
 * payOldest. A correction first passes its refusals, then undoes the old entry, posts the new one
 * with a pointer to what it replaces, and last carries the papers over. That order matters, since
 * the new entry needs the id that undo returns.
 */
import { monthYear, shortDate } from '../../../model/dates'
import { BILL_THERE, type EntryCard } from '../../../model/money/entry'
import type { IntentId } from '../../../model/money/intents'
import type { EntryAmendment } from '../../../model/money/methods'
import { formatMoney } from '../../../model/money-text'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { isClosed } from '../close/month-records'
import { namesOf, partyNames, partyOfPerson } from '../contacts/parties'
import { payOldest } from '../invoices/pay-oldest'
import { certifiedOn } from '../invoices/undo-invoice'
import { type Journal, Journals } from '../ledger/ledger-records'
import { type EntryDraft, type LineDraft, post, reverse } from '../ledger/post'
import { replacedLines } from '../ledger/replaced-lines'
import { receiptOf } from '../owners/founder-money'
import { Instruments } from '../owners/founder-records'
import { buildEntry } from './build-entry'
import { changeObstacle } from './entry-rights'
import { carryProofs } from './proofs'

export function recordEntry(
  call: ChangeCall,
  intent: IntentId,
  card: EntryCard,
  date: string,
  ref: string,
  isPart = false,
) {
  const { entry, lines } = quickEntry(call, { intent, card, date, ref })
  // `isPart` is the user's word that the bill is paid in parts, so a second payment with its
  // number is let through.
  if (!isPart) checkBill(call, entry)
  const journal = post(call, entry, lines)
  payOldest(call, journal)
  return journal
}

/** Both stay: the first is undone, and another one takes its place with its papers. */
export function amendEntry(call: ChangeCall, id: string, change: EntryAmendment) {
  const journal = changeable(call, id)
  const { date, reason, isPart } = change
  if (journal.shape === 'opening') refuse('Correct opening balances in Money settings.')
  // Refuses a change in either direction: an ordinary entry cannot turn into `owner_put_in`, and a
  // founder entry cannot turn into anything else.
  if ((change.intent === 'owner_put_in') !== (journal.shape === 'founder'))
    refuse('Founder money has terms of its own. Delete this entry and record it anew.')
  if (journal.shape === 'invoice') refuse('Delete it, and record the certificate anew.')
  if (journal.shape === 'loan') refuse('Delete it, and convert what is right anew.')
  if (journal.shape === 'bank') refuse('This paid what was open. Delete it, and sort its bank line anew.')
  // Stops a posted entry from moving out of an open month into a closed one. An entry that still
  // waits, or whose own month is closed too, gets past this check.
  if (isClosed(call, date) && journal.posted && !isClosed(call, journal.date))
    refuse(`${monthYear(date)} is closed. Delete this entry and record it anew: that one waits for approval.`)
  const { corrects, after } = undo(call, journal, reason)
  const { source, shape } = journal
  const { entry, lines } =
    shape === 'founder'
      ? receiptOf(call, call.records(Instruments).need(source), { ...change.card, date })
      : quickEntry(call, change, corrects)
  // If party and number stay the same there is no new check; otherwise, correcting one part of a
  // bill would be refused because of its other parts.
  if (!isPart && !isSameBill(entry, journal)) checkBill(call, entry, corrects)
  const corrected = post(call, { ...entry, source, corrects, why: reason }, lines, { after })
  payOldest(call, corrected)
  return {
    no: corrected.no,
    carried: carryProofs(call, id, corrected.id),
    waits: !corrected.posted,
  }
}

/** With a correction that still waits, what it corrected stands again: that one is undone in its place. */
function undo(call: ChangeCall, journal: Rec<Journal>, why: string) {
  const after = reverse(call, journal, why)
  // Say B corrects A and still waits. Amending B reverses B, which leaves A standing, so A is
  // reversed as well and the new entry corrects A. A posted entry, or one that corrects nothing,
  // is simply replaced itself.
  const corrected = journal.posted ? undefined : call.records(Journals).get(journal.corrects)
  return corrected && !corrected.reversedBy
    ? { corrects: corrected.id, after: reverse(call, corrected, why) }
    : { corrects: journal.id, after }
}

export function deleteEntry(call: ChangeCall, id: string, reason: string) {
  // Unlike undo, this goes no further back: nothing takes the entry's place, so what a waiting
  // correction had corrected is left standing.
  return reverse(call, changeable(call, id), reason)
}

function changeable(call: ChangeCall, id: string) {
  const journal = call.records(Journals).need(id)
  // The reasons of certifiedOn are looked at only when changeObstacle has none.
  const obstacle = changeObstacle(call, journal) ?? certifiedOn(call, id)
  return obstacle ? refuse(obstacle) : journal
}

/** What somebody said, as it goes into the books; `corrects` is the entry whose place it takes. */
function quickEntry(
  call: ChangeCall,
  { intent, card, date, ref }: Omit<EntryAmendment, 'reason'>,
  corrects = '',
): { entry: EntryDraft; lines: LineDraft[] } {
  // The preview uses the same builder but accepts an empty party; here partyOfPerson has to supply
  // an id. The lines of the entry being corrected are passed in so that the builder can leave them
  // out.
  const built = buildEntry(
    call,
    intent,
    card,
    date,
    (person, role) => partyOfPerson(call, person, role, role === 'director').id,
    replacedLines(call, corrects),
  )
  const { party, amount, what, lines, place } = built
  return {
    entry: {
      ...{ date, ref, card, party, amount, what, shape: 'quick', dir: built.intent.dir, intent },
      ...{ place: place.id, text: card.text ?? '' },
    },
    lines,
  }
}

type Bill = Pick<EntryDraft, 'party' | 'ref' | 'amount' | 'date'>

/**
 * Two entries without a number also count as equal here. Amount and date play no part, so changing
 * only those brings no new check.
 */
const isSameBill = (one: Bill, other: Bill) =>
  one.party === other.party && one.ref?.toLowerCase() === other.ref?.toLowerCase()

/** However its number is typed, a bill is paid once, or in parts by somebody who says so; one that is being corrected may wait to be undone. */
function checkBill(call: ChangeCall, { party, ref, amount, date }: Bill, corrects = '') {
  if (!ref || !party) return
  const journals = call.records(Journals)
  const theirs = { party: { in: namesOf(call, party) } }
  // Grouping by `ref` gives each spelling in use once, so "inv-7" and "INV-7" are both found, and
  // the search below can ask for the exact spellings.
  const alike = journals
    .totals(['ref'], { where: theirs })
    .map(one => String(one.ref))
    .filter(one => one.toLowerCase() === ref.toLowerCase())
  // of several parts, the one that this may be once more
  const likeness = (part: Journal) => 2 * Number(part.amount === amount) + Number(part.date === date)
  // The best match is named in the refusal. An equal amount weighs 2 and an equal date 1, so a
  // part with the same amount on another day comes before one of the same day with a different
  // amount.
  const [known] = journals
    .find({ ...theirs, ref: { in: alike } })
    .filter(({ id, reversedBy, reverses }) => id !== corrects && !reversedBy && !reverses)
    .sort((one, other) => likeness(other) - likeness(one))
  if (known)
    refuse(
      `Bill ${ref} from ${partyNames(call)(party)} ${BILL_THERE}: ${known.no} of ${shortDate(known.date)}, ${formatMoney(known.amount)}.`,
    )
}
