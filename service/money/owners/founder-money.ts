/*
 * Follows money that founders put in, from its receipt to its terms, its shares or its removal. An
 * instrument holds the giver, the terms and the account, while the amounts are read from journals
 * whose source is its id. Until the terms are answered, receipts go to the account the kind starts
 * with; answering moves what came in to the account the terms call for. Single receipts that are
 * undone or approved afterwards are moved by moveReceipt, so that both accounts still come out
 * right. The lists and deadlines are worked out from these same journals on each reading.
 */
import { daysBetween, monthsAfter, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { EntryShape } from '../../../model/money/entry'
import {
  FIRST_TERMS,
  FOUNDER_KINDS,
  type FounderInstrument,
  type FounderKind,
  type FounderMoney,
  type FounderReceipt,
  type FounderTerms,
  founderAccount,
} from '../../../model/money/founder'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import {
  allParties,
  namesOf,
  needParty,
  newParty,
  partyNames,
  partyOfPerson,
  standingFor,
} from '../contacts/parties'
import { Parties, type StoredParty } from '../contacts/party-records'
import { openPlace } from '../entries/build-entry'
import { moneyLine } from '../entries/money-line'
import { balances, contactBalances, netOf } from '../ledger/balances'
import { Journals, Lines } from '../ledger/ledger-records'
import { type EntryDraft, type LineDraft, post } from '../ledger/post'
import { SHARE_MONEY } from '../ledger/share-money'
import { type Instrument, Instruments } from './founder-records'

export function founderMoney(call: ReadCall): FounderMoney {
  // Money put in is a credit and so negative in the ledger; the sign is turned to show it as an
  // amount held.
  const held = (account: string) => poisha(-netOf(balances(call, { accounts: [account] })))
  const nameOf = partyNames(call)
  return {
    equity: { paid_up_p: held('3010'), share_money_p: held('3020'), premium_p: held('3030') },
    instruments: call
      .records(Instruments)
      .find()
      .filter(({ removed }) => !removed)
      .map(({ id, kind, party, account, terms, answered }): FounderInstrument => {
        const receipts = receiptsOf(call, id)
        return {
          ...{ id, kind, account, terms, answered, party_id: party, name: nameOf(party) },
          received_p: totalOf(receipts, ({ amount_p }) => amount_p),
          receipts,
        }
      }),
  }
}

/** What a director paid for the company is lent to it as well, once it is converted. */
const RECEIVED: EntryShape[] = ['founder', 'loan']

/**
 * Entries that wait for approval or were reversed don't count. Those of shape "terms" have the
 * same source, but they move money that was counted already, so RECEIVED leaves them out.
 */
const receiptsOf = (call: ReadCall, instrument: string) =>
  call
    .records(Journals)
    .find({ source: instrument }, { by: 'posted', down: true })
    .filter(({ posted, shape, reversedBy }) => posted > 0 && RECEIVED.includes(shape) && !reversedBy)
    .map(({ id, date, no, amount }) => ({ id, date, no, amount_p: amount }))

/** Money that counts as a debt until its terms are answered; of what went back, nothing is left to ask. */
export const unansweredMoney = (call: ReadCall) =>
  founderMoney(call).instruments.filter(
    ({ answered, receipts, account, party_id }) =>
      !answered && receipts.length > 0 && isHeldOn(call, account, party_id),
  )

function isHeldOn(call: ReadCall, account: string, from: string) {
  const standing = standingFor(call)
  const rows = contactBalances(call, { accounts: [account] })
  // Below zero, the company still holds some of it. This is the contact's whole balance on the
  // account, not that of one instrument, and contacts that stand for the same one are taken
  // together.
  return netOf(rows.filter(({ party }) => standing(party) === standing(from))) < 0
}

/** Share money that became no shares yet, by whom it came from. */
export function shareMoneyToAllot(call: ReadCall) {
  const standing = standingFor(call)
  const held = groupBy(
    contactBalances(call, { accounts: SHARE_MONEY }).filter(({ party }) => party),
    ({ party }) => standing(party),
  )
  const { instruments } = founderMoney(call)
  return [...held].flatMap(([party, rows]) => {
    // What came in less what became shares: credits of 1000 and 600 issued leave 400. At zero or
    // below, the contact is dropped from the list.
    const amount = poisha(-netOf(rows))
    // Receipts of several instruments are pooled, because the balance they are held against is one
    // per contact.
    const receipts = instruments.flatMap(one =>
      isForShares(one) && standing(one.party_id) === party ? one.receipts : [],
    )
    const receivedOn = oldestOpen(receipts, amount)
    return amount > 0 ? [{ party, name: partyNames(call)(party), amount, receivedOn }] : []
  })
}

const isForShares = ({ account }: Pick<FounderInstrument, 'account'>) => SHARE_MONEY.includes(account)

/** Shares are issued for what came first, so what is left came last. */
function oldestOpen(receipts: FounderInstrument['receipts'], amount: Poisha) {
  // Goes from the newest receipt back until the open amount is covered. With 300 in January and
  // 200 in March, an open 400 takes both and gives January, while an open 200 is covered by March
  // alone. Without receipts the result is empty.
  let [left, oldest] = [Number(amount), '']
  // Sorted as a copy, so the order of the receipts handed in doesn't change.
  for (const { date, amount_p } of receipts.toSorted((one, other) => other.date.localeCompare(one.date))) {
    if (left <= 0) break
    left -= amount_p
    oldest = date
  }
  return oldest
}

/** Founder money with the days by which something is to come of it. */
export function founderList(call: ReadCall): FounderMoney {
  const { equity, instruments } = founderMoney(call)
  const standing = standingFor(call)
  const toAllot = new Map(shareMoneyToAllot(call).map(({ party, receivedOn }) => [party, receivedOn]))
  const today = todayBd(call.now)
  return {
    equity,
    instruments: instruments.map(one => {
      // Empty for a contact with no share money left, which leaves clockOf without a day to count
      // from.
      const clock = clockOf(one, toAllot.get(standing(one.party_id)) ?? '')
      return clock ? { ...one, clock: { ...clock, days_left: daysBetween(today, clock.due_on) } } : one
    }),
  }
}

/** The Financial Reporting Council wants share money to be shares by then. */
const MONTHS_TO_ALLOT = 6

function clockOf({ kind, account, answered, terms, receipts }: FounderInstrument, openSince: string) {
  const days = receipts.map(({ date }) => date).sort()
  if (kind === 'revenue_share') {
    // Counted from the first receipt. There is no date before the terms are answered, without
    // cap_months, or while nothing was received.
    const [first] = days
    return answered && terms.cap_months && first
      ? { label: 'Last revenue share', due_on: monthsAfter(first, terms.cap_months) }
      : undefined
  }
  // The open day belongs to the contact, so each instrument looks for its own first receipt from
  // that day on. If March is the open day, an instrument paid in January alone has no clock, and
  // one paid in January and April counts six months from April.
  const oldest = isForShares({ account }) && openSince && days.find(day => day >= openSince)
  return oldest ? { label: 'Issue the shares', due_on: monthsAfter(oldest, MONTHS_TO_ALLOT) } : undefined
}

/** Recorded at once, under an account that fits until Finance answers the terms. */
export function receiveFounderMoney(call: ChangeCall, receipt: FounderReceipt) {
  const { kind, instrument_id } = receipt
  // With an instrument named, the giver comes from it, and the person, contact and name in the
  // receipt aren't read.
  const instrument = instrument_id
    ? call.records(Instruments).need(instrument_id)
    : openInstrument(call, kind, giverOf(call, receipt))
  // Concerns an instrument that was named, as openInstrument passes over removed ones.
  if (instrument.removed) refuse('This founder money was removed meanwhile. Record it anew.', 'stale')
  const { entry, lines } = receiptOf(call, instrument, receipt)
  return post(call, entry, lines)
}

/** What came in under one set of terms, as it goes into the books. */
export function receiptOf(
  call: ReadCall,
  { id, kind, party, account }: Rec<Instrument>,
  { place_id, amount_p, date }: Pick<FounderReceipt, 'place_id' | 'amount_p' | 'date'>,
): { entry: EntryDraft; lines: LineDraft[] } {
  // Written this way round so that a missing amount or NaN is refused too, which "amount_p <= 0"
  // would let through.
  if (!(amount_p > 0)) refuse('Type the amount.')
  const place = openPlace(call, place_id)
  if (place.currency !== 'BDT') refuse('Pick an account in taka.')
  return {
    entry: {
      ...{ date, shape: 'founder', dir: 'in', intent: 'owner_put_in', source: id, party, amount: amount_p },
      ...{ place: place.id, what: `${FOUNDER_KINDS[kind].label} · ${partyNames(call)(party)}` },
      card: { place_id, amount_p, party_id: party },
    },
    lines: [
      moneyLine(place, { taka: amount_p, fc: 0, rate: '' }),
      { account, party, net: poisha(-amount_p) },
    ],
  }
}

function giverOf(call: ChangeCall, { kind, person_id, party_id, name = '', relation }: FounderReceipt) {
  // A contact that was picked wins over a person, and a person over a typed name.
  if (party_id) return needParty(call, party_id).id
  const isRelative = kind === 'relative_money'
  // For relative_money the person isn't taken as the giver, so the name has to be typed.
  if (person_id && !isRelative) return partyOfPerson(call, person_id, 'director', true).id
  if (name.trim().length < 2) return refuse('Say whom the money came from.')
  const role = kind === 'director_loan' ? 'director' : kind === 'revenue_share' ? 'investor' : 'shareholder'
  return partyNamed(call, name.trim(), {
    ...newParty(name.trim(), role),
    ...(isRelative && { related: true, relation: relation?.trim() ?? '' }),
  })
}

/** The contact of that name, or a new one. */
export function partyNamed(
  call: ChangeCall,
  name: string,
  fresh: StoredParty = newParty(name, 'shareholder'),
) {
  // The name has to match exactly, capitals included, and merged contacts are passed over. A
  // contact that is found stays as it is: the role and relation in "fresh" are used for a new one
  // alone.
  const known = [...allParties(call).values()].find(party => party.name === name && !party.merged)
  return (known ?? call.records(Parties).add(fresh)).id
}

function openInstrument(call: ChangeCall, kind: FounderKind, party: string) {
  // Receipts of one kind from one contact gather on the same instrument while its terms are open.
  // Once these are answered, the next receipt starts a new instrument, so it doesn't fall under
  // terms agreed for earlier money.
  const open = call
    .records(Instruments)
    .find({ party })
    .find(one => one.kind === kind && !one.answered && !one.removed)
  if (open) return open
  const { account } = FOUNDER_KINDS[kind]
  return call
    .records(Instruments)
    .add({ kind, party, account, terms: FIRST_TERMS, answered: false, removed: false })
}

/** The loan of a director that goes on, whether or not its terms are answered. */
export const openLoan = (call: ChangeCall, party: string) =>
  call
    .records(Instruments)
    .find({ party: { in: namesOf(call, party) } })
    .find(({ kind, removed }) => kind === 'director_loan' && !removed) ??
  openInstrument(call, 'director_loan', party)

/** Moves what was received to where the terms put it. */
export function answerTerms(call: ChangeCall, id: string, terms: FounderTerms) {
  // The old account is read before the record changes, since the entry below has to take the money
  // out of it.
  const { kind, party, account: before } = call.records(Instruments).need(id)
  const account = founderAccount(kind, terms)
  const received = totalOf(receiptsOf(call, id), ({ amount_p }) => amount_p)
  // of share money, shares may have been issued
  if (account !== before && received && before !== '3020' && !isHeldOn(call, before, party))
    refuse('All of this money went back already, so its terms stay as they are.')
  // Receipts of 1000 are debited to the old account and credited to the new one, dated today
  // rather than on the days they came in. With the same account or nothing received, no entry is
  // needed and just the record changes.
  if (account !== before && received)
    post(
      call,
      {
        ...{ date: todayBd(call.now), shape: 'terms', dir: 'move', source: id, party, amount: received },
        what: `Terms answered · ${partyNames(call)(party)}`,
      },
      [
        { account: before, party, net: received },
        { account, party, net: poisha(-received) },
      ],
    )
  // Comes after the entry and also without one: later receipts take their account from here, and
  // moveReceipt compares with it.
  call.records(Instruments).change(id, { terms, account, answered: true })
  return { account }
}

/** What the terms moved to another account goes back there when its receipt is undone. */
export const takeTermsBack = (call: ChangeCall, entry: string) => moveReceipt(call, entry, 'back')

/** Money whose terms were answered while it waited for approval goes to where they put it. */
export const followTerms = (call: ChangeCall, entry: string) => moveReceipt(call, entry, 'on')

function moveReceipt(call: ChangeCall, entry: string, way: 'on' | 'back') {
  const { shape, posted, source, party, amount, what } = call.records(Journals).need(entry)
  const instrument = call.records(Instruments).get(source)
  // Returns quietly for entries that aren't posted founder receipts, so a caller needn't sort them
  // out first.
  if (shape !== 'founder' || !posted || !instrument) return
  // The line without a place is the founder's side, and its account tells where the receipt was
  // booked at the time.
  const [booked] = call
    .records(Lines)
    .find({ journal: entry })
    .filter(({ place }) => !place)
  if (!booked || booked.account === instrument.account) return
  // For 1000, "on" debits the booked account and credits the instrument's. "back" does the
  // opposite: together with the reversed receipt, which debits the booked account by 1000, both
  // accounts end at zero.
  const moved = poisha(way === 'on' ? amount : -amount)
  post(
    call,
    {
      ...{ date: todayBd(call.now), shape: 'terms', dir: 'move', source, party, amount },
      what: way === 'on' ? `Terms answered · ${partyNames(call)(party)}` : `Undone: ${what}`,
    },
    [
      { account: booked.account, party, net: moved },
      { account: instrument.account, party, net: poisha(-moved) },
    ],
  )
}

export function removeInstrument(call: ChangeCall, id: string, reason: string) {
  call.records(Instruments).need(id)
  if (receiptsOf(call, id).length) refuse('Money was received on it. Delete those entries first.')
  // receiptsOf leaves out entries that aren't posted yet, so these are looked for separately.
  // Otherwise one could be approved onto an instrument that is gone.
  const waits = call
    .records(Journals)
    .find({ source: id })
    .some(({ posted, reversedBy }) => !posted && !reversedBy)
  if (waits) refuse('Money received on it waits for approval.')
  // Marked instead of deleted, because reversed entries still name it as their source.
  call.records(Instruments).change(id, { removed: true }, reason)
}
