import { monthYear } from '../../../model/dates'
import type { EntryCard } from '../../../model/money/entry'
import type { IntentId } from '../../../model/money/intents'
import type { EntryAmendment } from '../../../model/money/methods'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { isClosed } from '../close/month-records'
import { partyNames, partyOfPerson } from '../contacts/parties'
import { type Journal, Journals } from '../ledger/ledger-records'
import { post, reverse } from '../ledger/post'
import { type BuiltEntry, buildEntry } from './build-entry'
import { changeObstacle } from './entry-rights'
import { carryProofs } from './proofs'

export function recordEntry(call: ChangeCall, intent: IntentId, card: EntryCard, date: string, ref: string) {
  const built = build(call, intent, card, date)
  checkBill(call, built, ref)
  return post(call, drafted(built, card, date, ref), built.lines)
}

/** Both stay: the first is undone, and another one takes its place with its papers. */
export function amendEntry(call: ChangeCall, id: string, change: EntryAmendment) {
  const journal = changeable(call, id)
  if (journal.shape === 'bank')
    refuse('This paid several things at once. Delete it, and sort its bank line anew.')
  const { intent, card, date, ref, reason } = change
  if (isClosed(call, date) && journal.posted && !isClosed(call, journal.date))
    refuse(`${monthYear(date)} is closed. Delete this entry and record it anew: that one waits for approval.`)
  const after = reverse(call, journal, reason)
  const built = build(call, intent, card, date)
  checkBill(call, built, ref)
  const { source } = journal
  const shape = journal.shape === 'founder' ? ('founder' as const) : ('quick' as const)
  const corrected = post(
    call,
    { ...drafted(built, card, date, ref), shape, source, corrects: id, why: reason },
    built.lines,
    { after },
  )
  return {
    no: corrected.no,
    carried: carryProofs(call, id, corrected.id),
    waits: !corrected.posted,
  }
}

export function deleteEntry(call: ChangeCall, id: string, reason: string) {
  return reverse(call, changeable(call, id), reason)
}

function changeable(call: ChangeCall, id: string) {
  const journal = call.records(Journals).need(id)
  const obstacle = changeObstacle(call, journal)
  return obstacle ? refuse(obstacle) : journal
}

const build = (call: ChangeCall, intent: IntentId, card: EntryCard, date: string) =>
  buildEntry(
    call,
    intent,
    card,
    date,
    (person, role) => partyOfPerson(call, person, role, role === 'director').id,
  )

const drafted = (
  { intent, place, party, amount, what }: BuiltEntry,
  card: EntryCard,
  date: string,
  ref: string,
) => ({
  ...{ date, ref, card, party, amount, what },
  shape: 'quick' as const,
  dir: intent.dir,
  intent: intent.id,
  place: place.id,
  text: card.text ?? '',
})

/** The same bill of the same supplier is paid once. */
function checkBill(call: ChangeCall, { party }: BuiltEntry, ref: string) {
  if (!ref || !party) return
  const known = call.records(Journals).find({ party, ref }).find(isStanding)
  if (known) refuse(`Bill ${ref} from ${partyNames(call)(party)} is in the books already: ${known.no}.`)
}

const isStanding = ({ reversedBy, reverses }: Rec<Journal>) => !reversedBy && !reverses
