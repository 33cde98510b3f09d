/*
 * Puts one waiting bank line into the books, or ties it to an entry they already hold, and marks
 * the line as sorted. decideLine checks that the line still waits, looks for entries that may
 * already stand for it, has the entry recorded in the way its kind of decision asks for, and then
 * settles the line with that entry's id. Lines carry signed amounts, positive for money in and
 * negative for money out, while cards carry the bare size. A refusal at any of these steps ends
 * the decision.
 */
import { shortDate } from '../../../model/dates'
import {
  ALREADY_THERE,
  type BankDecision,
  categoryIntent,
  type Decided,
} from '../../../model/money/bank-review'
import { accountLabel } from '../../../model/money/chart'
import type { EntryCard } from '../../../model/money/entry'
import { exchanged, type Poisha, poisha } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { partyNames } from '../contacts/parties'
import { customerCalled } from '../contacts/party-called'
import { placeLines } from '../entries/foreign-money'
import { recordEntry } from '../entries/record-entry'
import { paidBackWarning, toGetBack } from '../invoices/free-ahead'
import { reopenedWarning } from '../invoices/reopen-bounced'
import { placeTotals } from '../ledger/balances'
import { isCommissionPayment } from '../ledger/commission-paid'
import { type Journal, Journals } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { receiveFounderMoney } from '../owners/founder-money'
import { type Place, Places } from '../places/place-records'
import { rateOn } from '../rates/rates'
import { likeEntries, otherSides, sortedTwin } from './bank-links'
import { type BankLine, BankLines, dirOf } from './bank-records'
import { paidTogether, together } from './paid-together'
import { senderOf } from './party-keys'
import { payItems } from './pay-items'
import { ruleFromLine, teachRules } from './rules'
import { isTakenBack } from './take-back-lines'
import { movedBy, vatOf, vatOnCard } from './vat-of'

/**
 * `new` only skips the check for entries already there: a transfer whose entry is found in the
 * books is linked all the same. `always` counts only for a category chosen by hand.
 */
interface Options {
  /** the like entry in the books is another payment */
  new?: boolean | undefined
  /** makes a rule of it */
  always?: boolean | undefined
}

/** How a line came to be sorted. */
type Sorted = Pick<BankLine, 'how' | 'rule' | 'reason'> & Partial<Pick<BankLine, 'linked' | 'others'>>
/**
 * The default wherever a line is settled without a rule. Its `how` is what makes settle write
 * `alone` as false.
 */
const BY_HAND: Sorted = { how: 'hand', rule: '', reason: '' }

/** Puts a line into the books as what somebody says it was. */
export function decideLine(
  call: ChangeCall,
  id: string,
  decision: BankDecision,
  { new: isNew, always }: Options,
  sorted = BY_HAND,
): Decided {
  const line = waitingLine(call, id)
  if (decision.kind === 'link') return link(call, line, decision)
  // A transfer shows up on two statements, so the other account's line may have posted it already.
  // A like entry that goes to the picked account, or sits on it, is taken for that same move and
  // linked; recording it again would count the money twice.
  const alike = likeEntries(call, line)
  const moved =
    decision.kind === 'transfer' &&
    alike.find(({ card, place }) => [card?.to_place_id, place].includes(decision.place_id))
  if (moved) return link(call, line, { journal_id: moved.id })
  if (!isNew) checkNotThere(call, line, alike)
  // Only recordAhead adds a customer or a warning. For the other decisions `told` is empty, and
  // the answer holds just the entry number and whether it still waits to be posted.
  const { entry, ...told } =
    decision.kind === 'category' && decision.account_id === '2210'
      ? recordAhead(call, line, decision)
      : { entry: record(call, line, decision) }
  // Comes after the recording because the line stores the entry's id. From here on waitingLine
  // refuses the same line, so it can't be recorded a second time.
  settle(call, line, entry, sorted)
  // Rules learn only from a person's choice. A line sorted in another way teaches nothing, so a
  // rule can't confirm itself.
  if (decision.kind === 'category' && sorted.how === 'hand') {
    teachRules(call, line, decision)
    if (always) ruleFromLine(call, line, decision)
  }
  return { journal_no: entry.no, waits: !entry.posted, ...told }
}

/**
 * Looks in three places and refuses at the first hit: a single like entry, several entries that
 * make up the line together, and a line of another statement that was sorted already. Only the
 * first like entry is named, even if there are more. `together` runs before the parts are tested,
 * so it has to cope with an empty list.
 */
function checkNotThere(call: ReadCall, line: Rec<BankLine>, [like]: Rec<Journal>[]) {
  if (like) refuse(`${like.no} of ${shortDate(like.date)} is ${ALREADY_THERE}: ${like.what}.`)
  const parts = paidTogether(call)(line)
  const { no, what } = together(parts)
  if (parts[0]) refuse(`${no} of ${shortDate(parts[0].date)} are ${ALREADY_THERE}: ${what}.`)
  const twin = sortedTwin(call, line)
  if (!twin) return
  const entry = call.records(Journals).need(twin.journal)
  refuse(
    `${entry.no} is ${ALREADY_THERE}, from a line of another statement: ${entry.what}. If this is the same line, leave it out.`,
  )
}

type Category = Extract<BankDecision, { kind: 'category' }>

/**
 * Money ahead pays a customer's invoices only where the books know whose it is, which the line tells. What a form warns of
 * before its save is said once the line is sorted: it can be undone from there.
 */
function recordAhead(
  call: ChangeCall,
  line: Rec<BankLine>,
  decision: Category,
): { entry: Rec<Journal> } & Pick<Decided, 'customer' | 'warning'> {
  // A customer picked in the decision wins; only without one is the text of the line searched.
  const party_id = decision.party_id || customerIn(call, `${line.description} ${line.ref}`)
  // Read before the entry is recorded, so the figure can't include this line. It stays undefined
  // for money that came in and where no customer is known.
  const theirs = party_id && line.amount < 0 ? toGetBack(call, party_id, []) : undefined
  const entry = record(call, line, { ...decision, party_id })
  if (!party_id)
    return {
      entry,
      warning: `This line doesn’t tell which customer it was, so it counts on nobody’s invoices. Say so in ${entry.no}.`,
    }
  // Tests for undefined and not for falsy, so that a customer with zero to get back still reaches
  // the warnings. One about reopened invoices comes before one about the amount.
  const warning =
    theirs === undefined
      ? undefined
      : (reopenedWarning(call, entry.id) ?? paidBackWarning(entry.amount, theirs))
  // The customer is named only when the line told who it was; a person who picked one knows it
  // already.
  return {
    entry,
    ...(!decision.party_id && { customer: partyNames(call)(party_id) }),
    ...(warning && { warning }),
  }
}

/**
 * What senderOf recognises goes first, and a customer's name in the text is the fallback.
 * Undefined when neither finds anybody.
 */
const customerIn = (call: ReadCall, text: string) => senderOf(call, text) || customerCalled(call, text)?.id

/**
 * Every decision passes here first. The record is read afresh, because somebody may have sorted
 * the line, or taken its file back, since it was shown.
 */
function waitingLine(call: ChangeCall, id: string) {
  const line = call.records(BankLines).need(id)
  if (line.state !== 'waiting') refuse('Somebody sorted this line already.', 'stale')
  if (isTakenBack(call, line)) refuse('The file of this line was taken back.', 'stale')
  return line
}

/**
 * The order of the spreads matters: `sorted` may override `linked` and `others`, while `alone`
 * follows from `how` and can't be set from outside. Settling by hand gives alone false and linked
 * false; a line with any other `how` gets alone true.
 */
const settle = (call: ChangeCall, line: Rec<BankLine>, entry: Rec<Journal>, sorted = BY_HAND) =>
  call.records(BankLines).change(line.id, {
    ...{ state: 'sorted', journal: entry.id, linked: false, others: undefined },
    ...{ ...sorted, alone: sorted.how !== 'hand' },
    ...{ by: call.me.id, at: call.now.toISOString() },
  })

type Link = Omit<Extract<BankDecision, { kind: 'link' }>, 'kind'>

/**
 * Works out the candidates again instead of trusting the ids it was given. They must match one
 * candidate exactly and in the same order: journal a with others b and c fits only if paidTogether
 * still gives a, b, c.
 */
function link(call: ChangeCall, line: Rec<BankLine>, { journal_id, others = [] }: Link): Decided {
  const fitting = others.length ? [paidTogether(call)(line)] : likeEntries(call, line).map(entry => [entry])
  const wanted = [journal_id, ...others].join()
  const entries =
    fitting.find(found => found.map(({ id }) => id).join() === wanted) ??
    refuse('That entry doesn’t fit this line any more. Pick another way.', 'stale')
  // There is a first entry here: without others each candidate holds one, and with others the
  // wanted text has a comma, which an empty list never joins to.
  const [entry] = entries as [Rec<Journal>]
  settle(call, line, entry, { ...BY_HAND, linked: true, ...(others.length && { others }) })
  if (isCommissionPayment(entry)) call.tell('money.commission', { entry: entry.id })
  return { linked: together(entries).no }
}

type Recorded = Exclude<BankDecision, { kind: 'link' }>

/**
 * Posts the entry for every decision but a link. The direction limits some of them: tax can only
 * leave, a founder's money can only come in, and a category must have an intent for that direction
 * and kind of place.
 */
function record(call: ChangeCall, line: Rec<BankLine>, decision: Recorded): Rec<Journal> {
  const place = call.records(Places).need(line.place)
  const dir = dirOf(line)
  const card = cardOf(call, place, line)
  switch (decision.kind) {
    case 'category': {
      const { account_id, party_id, dept_id } = decision
      const intent =
        categoryIntent(account_id, dir, place.kind === 'personal') ??
        refuse(`A line of this kind can’t go to ${accountLabel(account_id)}.`)
      const vat_bp = vatOf(call, { ...decision, ...movedBy(call, line, dir) })
      // Spread after the card when recorded, so where vatOnCard gives a field that the card has
      // too, its value is the one that counts.
      const sorted = { account_id, party_id, dept_id, ...vatOnCard(intent, card.amount_p, vat_bp) }
      return recordEntry(call, intent, { ...card, ...sorted }, line.date, '')
    }
    case 'tax': {
      if (dir === 'in') refuse('Money that came in paid no tax.')
      const { what, challan } = decision
      return recordEntry(call, 'tax', { ...card, what, challan }, line.date, '')
    }
    case 'founder': {
      if (dir === 'out') refuse('Money that left came from no founder.')
      const { instrument_id, new: fresh } = decision
      // Without a new giver, the kind falls back to a director's loan with a blank person and
      // name, and the picked instrument goes along with it.
      const giver = fresh ?? { kind: 'director_loan' as const, person_id: '', name: '' }
      return receiveFounderMoney(call, {
        ...{ ...giver, instrument_id, place_id: place.id, amount_p: card.amount_p, date: line.date },
      })
    }
    case 'transfer':
      return move(call, line, place, decision)
    case 'match':
      return payItems(call, line, place, decision)
  }
}

/** What left is told in the currency of its account, what came in in taka. */
function cardOf(call: ChangeCall, place: Rec<Place>, { amount, date, description }: BankLine): EntryCard {
  const { id, currency } = place
  // Drops the sign, as the intent tells the direction. On a dollar account with a rate of 120,
  // 10000 that came in makes a card of 1200000 poisha; the same amount going out stays 10000
  // beside its spot rate.
  const size = poisha(Math.abs(amount))
  const text = description.slice(0, 300)
  if (currency === 'BDT') return { place_id: id, amount_p: size, text }
  const rate = rateFor(call, place, date)
  return { place_id: id, amount_p: amount > 0 ? exchanged(size, rate) : size, spot_rate: rate, text }
}

/** The rate of the day; without one, what the books carry the account at. */
function rateFor(call: ChangeCall, { id, currency }: Rec<Place>, date: string) {
  // `net` is the balance in taka and `fc` the same balance in the account's currency. With net
  // 1210000 and fc 10000 the carried rate is 121.0000. An empty account, or one whose ratio isn't
  // positive, carries none, and then only a rate of the day avoids the refusal.
  const { net = 0, fc = 0 } = placeTotals(call).get(id) ?? {}
  const carried = fc && net / fc > 0 ? (net / fc).toFixed(4) : undefined
  return (
    rateOn(call, currency, date)?.rate ??
    carried ??
    refuse(`There is no rate for ${currency} on ${shortDate(date)}. Add it in Money settings first.`)
  )
}

/** Both accounts at once: where the other one's line waits as well, it is sorted with this one. */
function move(
  call: ChangeCall,
  line: Rec<BankLine>,
  place: Rec<Place>,
  { place_id, cur_amount_p }: Extract<BankDecision, { kind: 'transfer' }>,
) {
  const other = call.records(Places).need(place_id)
  if (other.id === place.id) refuse('Pick the other account.')
  // Both amounts are unsigned, each in its own account's currency. Between accounts of one
  // currency they are equal; otherwise the second must be typed, and zero counts as not typed.
  const here = Math.abs(line.amount)
  const there =
    other.currency === place.currency ? here : cur_amount_p || refuse(`Type the amount in ${other.currency}.`)
  const taka = takaOf(call, line.date, [place, here], [other, there])
  // Builds one account's lines, with the sign saying whether it gains or gives. If 10000 leaves a
  // dollar account and 1200000 poisha reach a taka account, the first side is -1200000 taka and
  // -10000 foreign at 120.0000, the second +1200000 with no foreign part. Both use the same taka
  // figure, so the two sides cancel out.
  const side = (at: Rec<Place>, amount: number, sign: number) => {
    const fc = at.currency === 'BDT' ? 0 : amount
    return placeLines(call, at, {
      ...{ taka: poisha(taka * sign), fc: fc * sign, rate: fc ? (taka / fc).toFixed(4) : '' },
    })
  }
  const isIn = line.amount > 0
  // The line may be either end of the move, so its sign decides who gives and who gets. `arrived`
  // is in the receiving account's currency.
  const [from, to, arrived] = isIn ? [other, place, here] : [place, other, there]
  const entry = post(
    call,
    {
      ...{ date: line.date, shape: 'quick', dir: 'move', intent: 'move', place: from.id, party: to.party },
      ...{ what: `${from.name} to ${to.name}`, amount: taka, text: line.description.slice(0, 300) },
      card: {
        ...{ place_id: from.id, to_place_id: to.id, amount_p: taka },
        ...(to.currency !== 'BDT' && { cur_amount_p: poisha(arrived) }),
      },
    },
    [...side(place, here, isIn ? 1 : -1), ...side(other, there, isIn ? -1 : 1)],
  )
  // The other account's line is settled along only when exactly one fits. With two or more nothing
  // tells which is meant, so they go on waiting.
  const twins = otherSides(call, line).filter(twin => twin.place === other.id)
  if (twins.length === 1 && twins[0]) settle(call, twins[0], entry)
  return entry
}

/**
 * The amount is unsigned and in the currency of its place.
 */
type Amount = [place: Rec<Place>, amount: number]

/** What a taka account gave or took counts; between two others, the rate of the day does. */
function takaOf(call: ChangeCall, date: string, here: Amount, there: Amount): Poisha {
  // A taka amount is exact, so it is preferred to any rate. If both accounts are in taka the first
  // is used, which equals the second.
  const inTaka = [here, there].find(([{ currency }]) => currency === 'BDT')
  return inTaka ? poisha(inTaka[1]) : exchanged(here[1], rateFor(call, here[0], date))
}
