import { todayBd } from '../../../model/dates'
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
import { poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { allParties, needParty, newParty, partyNames, partyOfPerson } from '../contacts/parties'
import { Parties } from '../contacts/party-records'
import { moneyLine, openPlace } from '../entries/build-entry'
import { balances, netOf } from '../ledger/balances'
import { Journals, Lines } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { Instruments } from './founder-records'

export function founderMoney(call: ReadCall): FounderMoney {
  const held = (account: string) => poisha(-netOf(balances(call).filter(row => row.account === account)))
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

const receiptsOf = (call: ReadCall, instrument: string) =>
  call
    .records(Journals)
    .find({ source: instrument }, { by: 'posted', down: true })
    .filter(({ posted, shape, reversedBy }) => posted > 0 && shape === 'founder' && !reversedBy)
    .map(({ id, date, no, amount }) => ({ id, date, no, amount_p: amount }))

/** Recorded at once, under an account that fits until Finance answers the terms. */
export function receiveFounderMoney(call: ChangeCall, receipt: FounderReceipt) {
  const { kind, place_id, amount_p, date } = receipt
  if (!(amount_p > 0)) refuse('Type the amount.')
  const place = openPlace(call, place_id)
  if (place.currency !== 'BDT') refuse('Pick an account in taka.')
  const instrument = receipt.instrument_id
    ? call.records(Instruments).need(receipt.instrument_id)
    : openInstrument(call, kind, giverOf(call, receipt))
  const { party, account, id } = instrument
  const name = partyNames(call)(party)
  return post(
    call,
    {
      ...{ date, shape: 'founder', dir: 'in', intent: 'owner_put_in', source: id, party, amount: amount_p },
      ...{ place: place.id, what: `${FOUNDER_KINDS[instrument.kind].label} · ${name}` },
      card: { place_id, amount_p, party_id: party },
    },
    [moneyLine(place, { taka: amount_p, fc: 0, rate: '' }), { account, party, net: poisha(-amount_p) }],
  )
}

function giverOf(call: ChangeCall, { kind, person_id, party_id, name = '', relation }: FounderReceipt) {
  if (party_id) return needParty(call, party_id).id
  const isRelative = kind === 'relative_money'
  if (person_id && !isRelative) return partyOfPerson(call, person_id, 'director', true).id
  if (name.trim().length < 2) return refuse('Say whom the money came from.')
  const role = kind === 'director_loan' ? 'director' : kind === 'revenue_share' ? 'investor' : 'shareholder'
  const known = [...allParties(call).values()].find(party => party.name === name.trim() && !party.merged)
  if (known) return known.id
  return call.records(Parties).add({
    ...newParty(name.trim(), role),
    ...(isRelative && { related: true, relation: relation?.trim() ?? '' }),
  }).id
}

function openInstrument(call: ChangeCall, kind: FounderKind, party: string) {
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

/** Moves what was received to where the terms put it. */
export function answerTerms(call: ChangeCall, id: string, terms: FounderTerms) {
  const { kind, party, account: before } = call.records(Instruments).need(id)
  const account = founderAccount(kind, terms)
  const received = totalOf(receiptsOf(call, id), ({ amount_p }) => amount_p)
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
  call.records(Instruments).change(id, { terms, account, answered: true })
  return { account }
}

/** What the terms moved to another account goes back there when its receipt is undone. */
export function takeTermsBack(call: ChangeCall, entry: string) {
  const { shape, posted, source, party, amount, what } = call.records(Journals).need(entry)
  const instrument = call.records(Instruments).get(source)
  if (shape !== 'founder' || !posted || !instrument) return
  const [booked] = call
    .records(Lines)
    .find({ journal: entry })
    .filter(({ place }) => !place)
  if (!booked || booked.account === instrument.account) return
  post(
    call,
    { date: todayBd(call.now), shape: 'terms', dir: 'move', source, party, amount, what: `Undone: ${what}` },
    [
      { account: booked.account, party, net: poisha(-amount) },
      { account: instrument.account, party, net: amount },
    ],
  )
}

export function removeInstrument(call: ChangeCall, id: string, reason: string) {
  call.records(Instruments).need(id)
  if (receiptsOf(call, id).length) refuse('Money was received on it. Delete those entries first.')
  call.records(Instruments).change(id, { removed: true }, reason)
}
