/*
 * Turns an intent and a filled-in card into the debit and credit lines of one entry, where a
 * positive net is a debit and a negative one a credit. Moving money between two places leaves
 * early with lines of its own. For the rest, the amount is worked out in taka first, then the
 * sides that explain it, which together come to the opposite of what moved at the place. Those
 * sides then run through the settling steps, which may split one into several, and get their
 * contact, department and text last. Input that doesn't fit is refused on the way.
 */
import { accountLabel, accountOf, isPay, KEPT_THINGS } from '../../../model/money/chart'
import type { EntryCard } from '../../../model/money/entry'
import {
  DEPOSITS,
  type EntryIntent,
  hasVatInside,
  type IntentId,
  intentOf,
  placeFitsIntent,
  vatInside,
} from '../../../model/money/intents'
import { isRate } from '../../../model/money/rates'
import { exchanged, type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { needParty, partyNames, standingFor } from '../contacts/parties'
import { openInvoicesOf } from '../invoices/open-invoices'
import type { Line } from '../ledger/ledger-records'
import type { LineDraft } from '../ledger/post'
import { settleSalaries } from '../ledger/settle-salaries'
import { type Place, Places } from '../places/place-records'
import { rateOn } from '../rates/rates'
import { keptTax } from '../tax/kept-tax'
import { settleKeptVat } from '../tax/settle-kept-vat'
import { claimObstacle } from '../vat/unclaimable'
import { placeLines } from './foreign-money'
import { type Moved, moneyLine } from './money-line'
import { settleFounderMoney } from './settle-founder-money'
import { passedOn, settlePaidBack } from './settle-paid-back'

/** Finds the contact that a colleague is; a preview makes none. */
type PartyOfPerson = (person: string, role: 'staff' | 'director') => string

export interface BuiltEntry {
  intent: EntryIntent
  place: Rec<Place>
  /**
   * Empty where the intent asks for no contact, or where one is asked for but may be left out.
   */
  party: string
  /** in taka */
  amount: Poisha
  what: string
  lines: LineDraft[]
}

/**
 * What somebody said of an entry, as debits and credits. Previews and saves go through here alike; `replaced` is what the
 * books hold of the entry whose place it takes.
 */
export function buildEntry(
  call: ReadCall,
  id: IntentId,
  card: EntryCard,
  date: string,
  partyOfPerson: PartyOfPerson,
  replaced: Line[] = [],
): BuiltEntry {
  const intent = intentOf(id) ?? refuse('Say what it was for.')
  if (intent.owner && call.me.role !== 'owner') refuse('Only an owner records this.', 'forbidden')
  // Written as a negation so that NaN is refused too, along with nought and less.
  if (!(card.amount_p > 0)) refuse('Type the amount.')
  const place = openPlace(call, card.place_id)
  if (!placeFitsIntent(id, place.kind)) refuse(`${place.name} can't be used for this.`)
  // A move has no counter sides, so the contact, VAT and settling steps below don't apply to it.
  if (intent.dir === 'move') return moved(call, intent, place, card, replaced)

  const money = moneyAt(call, place, card, date, intent.dir)
  const party = partyOf(call, intent, card, partyOfPerson)
  const claims = !claimObstacle(call, date)
  const sides =
    intent.dir === 'in'
      ? receivedFor(call, intent, { card, party, date, arrived: money.taka })
      : paidFor(intent, card, { left: money.taka, claims })
  // The money line is positive for what comes in and negated for what goes out, in taka and
  // foreign currency alike. Each step takes the sides that the one before it returned, so their
  // order matters: what passedOn returns is what settlePaidBack gets. A step whose condition fails
  // hands its side on as it is.
  const lines = [
    ...placeLines(
      call,
      place,
      intent.dir === 'in' ? money : { ...money, taka: poisha(-money.taka), fc: -money.fc },
      replaced,
    ),
    ...sides
      .flatMap(side =>
        id === 'director_paid_back' && card.cur_amount_p
          ? passedOn(call, party, { taka: side.net, fc: -card.cur_amount_p }, replaced)
          : side,
      )
      .flatMap(side =>
        SETTLES.includes(id)
          ? settlePaidBack(call, party, side, {
              replaced,
              // What is left after settling becomes a new cost, with its VAT, where the intent
              // asks for an account. Otherwise it stays on the account that the side already had.
              rest: left =>
                intent.asks.includes('account')
                  ? costPaidBack(intent, card, { left, claims })
                  : [{ account: side.account, net: left }],
            })
          : side,
      )
      .flatMap(side => (intent.dir === 'out' ? settleSalaries(call, side, { date, replaced }) : side))
      .flatMap(side => (id === 'founder_money_back' ? settleFounderMoney(call, party, side, replaced) : side))
      .flatMap(side => (id === 'tax' ? settleKeptVat(call, side, { date, replaced }) : side))
      .map(side => ({ ...side, party, dept: card.dept_id ?? '', text: card.text ?? '' })),
  ]
  return { intent, place, party, amount: money.taka, lines, what: whatOf(call, intent, card, party) }
}

/** What is paid back settles what is open between the two, in whichever direction. */
const SETTLES: IntentId[] = ['paid_back', 'director_paid_back']

export function openPlace(call: ReadCall, id: string) {
  const place = call.records(Places).get(id) ?? refuse('Pick where the money moved.')
  return place.closedOn ? refuse(`${place.name} is closed. Pick another account.`) : place
}

/** The same amount in taka and in the currency of its place. What leaves is typed in that one, what arrives in taka. */
function moneyAt(call: ReadCall, place: Place, card: EntryCard, date: string, dir: 'in' | 'out'): Moved {
  const { amount_p: amount, spot_rate } = card
  if (place.currency === 'BDT') return { taka: amount, fc: 0, rate: '' }
  // A rate typed on the card goes before that of the day. A blank one trims to an empty string,
  // which is why || is used here and not ??.
  const rate = spot_rate?.trim() || rateOn(call, place.currency, date)?.rate
  if (!rate || !isRate(rate)) return refuse(`Type what one ${place.currency} was worth in taka.`)
  if (dir === 'out') return { taka: exchanged(amount, rate), fc: amount, rate }
  // At a rate of 120, 12,000 taka arriving are 1,200,000 poisha, which makes 10,000 in hundredths
  // of the foreign currency, or 100.00. It is rounded because the division seldom comes out whole.
  return { taka: amount, fc: Math.round(amount / Number(rate)), rate }
}

function moved(
  call: ReadCall,
  intent: EntryIntent,
  from: Rec<Place>,
  card: EntryCard,
  replaced: Line[],
): BuiltEntry {
  const to = openPlace(call, card.to_place_id ?? '')
  if (to.id === from.id) refuse('Pick another account for it to go to.')
  const { amount_p: amount, cur_amount_p: arrived } = card
  const isForeign = to.currency !== 'BDT'
  if (isForeign && !arrived) refuse(`Type the amount that arrived in ${to.currency}.`)
  // The rate follows from the two amounts and isn't looked up: 1,200,000 poisha that arrive as
  // 10,000 cents give "120.0000".
  const rate = isForeign && arrived ? (amount / arrived).toFixed(4) : ''
  return {
    ...{ intent, place: from, party: to.party, amount },
    what: `${from.name} to ${to.name}`,
    lines: [
      ...placeLines(call, to, { taka: amount, fc: isForeign ? (arrived ?? 0) : 0, rate }, replaced),
      moneyLine(from, { taka: poisha(-amount), fc: 0, rate: '' }),
    ],
  }
}

/**
 * Staff are found through their colleague id, others through the id of a contact. Where the card
 * says who paid, anyone but staff has to be a director. A plain contact may be left out, which
 * gives an empty string, while a missing director is refused.
 */
function partyOf(call: ReadCall, { asks }: EntryIntent, card: EntryCard, partyOfPerson: PartyOfPerson) {
  const { who, person_id, party_id = '' } = card
  const isStaff = asks.includes('person') || (asks.includes('who_paid') && who === 'staff')
  if (isStaff) return person_id ? partyOfPerson(person_id, 'staff') : refuse('Pick the person.')
  const isDirector = asks.includes('director') || asks.includes('who_paid')
  if (!isDirector && !asks.includes('party')) return ''
  const party = party_id ? needParty(call, standingFor(call)(party_id)) : undefined
  return isDirector && !party?.roles.includes('director') ? refuse('Pick the director.') : party_id
}

type Side = Pick<LineDraft, 'account' | 'net' | 'unmoved'>

const GAINS = '4090'

interface Received {
  card: EntryCard
  party: string
  date: string
  arrived: Poisha
}

/** A customer who keeps tax pays less; the rest lies with the government for the company. */
function receivedFor(call: ReadCall, intent: EntryIntent, received: Received): Side[] {
  // With 9,000 arriving, 600 of TDS and 400 of VDS, the gross is 10,000. Without VAT or a gain,
  // the account is credited with 10,000 and the kept taxes are debited with 600 and 400, which
  // leaves the 9,000 credit that the money line needs. `unmoved` marks the 1,000 that never
  // reached the place.
  const { card, arrived, date } = received
  const { asks } = intent
  const kept = asks.includes('kept')
  const [tds, vds] = [kept ? (card.tds_p ?? 0) : 0, kept ? (card.vds_p ?? 0) : 0]
  const gross = arrived + tds + vds
  const rate = hasVatInside(intent, counterAccount(intent, card)) ? (card.vat_bp ?? 0) : 0
  const vat = vatInside(poisha(gross), rate)
  // of what comes back, the VAT that was claimed goes back to the government
  const claimed = asks.includes('vat') && !claimObstacle(call, date) ? (card.vat_p ?? 0) : 0
  if (claimed > gross) refuse('The VAT is more than the refund.')
  const account = counterAccount(intent, card)
  const isSold = intent.id === 'other_in' && KEPT_THINGS.includes(account)
  // A thing that stood at 30,000 and sells for 50,000 without VAT has a gain of 20,000: its
  // account is credited with 30,000 and GAINS with the rest. Had it stood at 60,000, the gain
  // would be -10,000, and GAINS would be debited. Without `stood_p` the whole price goes to the
  // account.
  const gain = isSold && card.stood_p !== undefined ? gross - vat - card.stood_p : 0
  return [
    {
      account: keptTax(call, soldOn(call, intent, received), date).account,
      ...{ net: poisha(tds), unmoved: poisha(tds) },
    },
    { account: '1320', net: poisha(vds), unmoved: poisha(vds) },
    { account: '2110', net: poisha(-vat) },
    { account: '1310', net: poisha(-claimed) },
    { account, net: poisha(vat + claimed - gross + gain), unmoved: poisha(gain - tds - vds) },
    { account: GAINS, net: poisha(-gain), unmoved: poisha(-gain) },
  ]
}

/** What a payment is for: what was sold with it, or on the oldest invoice that it settles. */
function soldOn(call: ReadCall, intent: EntryIntent, { card, party }: Received) {
  // Serves only to choose the account for kept tax. It is empty when the customer has no open
  // invoice.
  if (intent.id !== 'customer_paid') return counterAccount(intent, card)
  return openInvoicesOf(call, party)[0]?.account ?? ''
}

interface Paid {
  left: Poisha
  /** the company can claim VAT back for this day */
  claims: boolean
}

/**
 * Tax that was kept from whoever is paid is part of the cost, and so is VAT that nobody gives back; what the company adds
 * from its own pocket is a cost as well.
 */
function paidFor(intent: EntryIntent, card: EntryCard, { left, claims }: Paid): Side[] {
  const { asks } = intent
  const withholds = asks.includes('withholding') || asks.includes('kept')
  const [tds, vds] = [withholds ? (card.tds_p ?? 0) : 0, withholds ? (card.vds_p ?? 0) : 0]
  // Only an explicit false means that the company bears the tax itself; a card that doesn't say
  // counts as deducted.
  const isBorne = card.deducted === false
  // Where the card says who paid, VAT is left out here, since costPaidBack takes it from whatever
  // remains after settling. Taking it in both places would claim it twice.
  const vat = claims && asks.includes('vat') && !asks.includes('who_paid') ? (card.vat_p ?? 0) : 0
  const abroad = withholds && card.foreign === 'reverse_charge' ? (card.rc_vat_p ?? 0) : 0
  const kept = poisha(tds + vds)
  // Reverse-charge VAT is owed on 2150 in either case. If it can be claimed, the same amount
  // stands on 1310; if not, it is added to the cost.
  const ownCost = claims ? 0 : abroad
  // owners took all of a dividend out, whoever their tax was paid to
  const unmoved = (amount: number) => poisha(asks.includes('withholding') ? amount : 0)
  // money back for what was sold takes its VAT along
  const sold = hasVatInside(intent, counterAccount(intent, card)) ? vatInside(left, card.vat_bp ?? 0) : 0
  // If 9,000 is paid and 1,000 of tax was deducted, the cost is 10,000 and the tax is credited. If
  // the company bears that 1,000, the cost stays 9,000 and 6150 takes the 1,000. Both ways the
  // sides add up to the 9,000 paid.
  const cost = left + (isBorne ? 0 : kept) - vat - sold
  if (cost < 0) refuse('The VAT is more than the bill.')
  return [
    {
      account: counterAccount(intent, card),
      ...{ net: poisha(cost + ownCost), unmoved: unmoved((isBorne ? 0 : kept) + ownCost) },
    },
    ...(isBorne ? [{ account: '6150', net: kept, unmoved: unmoved(kept) }] : []),
    { account: '2110', net: poisha(sold) },
    { account: '1310', net: poisha(vat + abroad - ownCost), unmoved: unmoved(abroad - ownCost) },
    { account: '2130', net: poisha(-tds), unmoved: unmoved(-tds) },
    { account: '2120', net: poisha(-vds), unmoved: unmoved(-vds) },
    { account: '2150', net: poisha(-abroad), unmoved: unmoved(-abroad) },
  ]
}

/** Beyond what was owed to them, it is a bill that the books don't have yet. */
function costPaidBack(intent: EntryIntent, card: EntryCard, { left, claims }: Paid): Side[] {
  // `left` is only the part beyond what was settled, so the VAT has to fit into that and not into
  // the whole payment. Of 2,000 left with 260 of VAT, 1,740 is cost and 260 goes to 1310.
  const vat = claims ? (card.vat_p ?? 0) : 0
  if (vat > left) refuse('The VAT is more than the bill.')
  return [
    { account: pickedAccount(intent, card), net: poisha(left - vat) },
    { account: '1310', net: poisha(vat) },
  ]
}

/**
 * The order of the cases matters. An intent that asks who paid may ask for an account as well, and
 * must get 2015 or 2031 here, so that settling starts from what is owed to that person; the picked
 * account is read later, by costPaidBack.
 */
function counterAccount({ id, asks, account, accounts }: EntryIntent, card: EntryCard): string {
  // a bank line can say that it was a bonus
  if (id === 'salary' && isPay(card.account_id ?? '')) return card.account_id as string
  if (asks.includes('deposit'))
    return card.what ? DEPOSITS[card.what].account : refuse('Pick which tax it was.')
  if (asks.includes('who_paid')) return card.who === 'staff' ? '2015' : '2031'
  if (asks.includes('asset'))
    return KEPT_THINGS.includes(card.account_id ?? '')
      ? (card.account_id as string)
      : refuse('Pick what was bought.')
  return asks.includes('account')
    ? pickedAccount({ account, accounts }, card)
    : (account ?? refuse('Say what it was for.'))
}

/**
 * Control accounts and types outside the intent's list are refused. The intent's own account steps
 * in only when nothing was picked, so a wrong pick isn't quietly replaced.
 */
function pickedAccount({ account, accounts }: Pick<EntryIntent, 'account' | 'accounts'>, card: EntryCard) {
  const picked = accountOf(card.account_id ?? '')
  if (!picked || picked.control || (accounts && !accounts.includes(picked.type)))
    return account && !card.account_id ? account : refuse('Pick which kind it is.')
  return picked.code
}

/**
 * Names the entry after the picked account or, where who paid is asked, after the intent, since
 * the counter account is then just 2015 or 2031. An empty contact name drops out together with its
 * separator.
 */
function whatOf(call: ReadCall, intent: EntryIntent, card: EntryCard, party: string) {
  const { asks, label } = intent
  const isPicked = (asks.includes('account') || asks.includes('asset')) && !asks.includes('who_paid')
  const subject = isPicked ? accountLabel(counterAccount(intent, card)) : label
  return [subject, partyNames(call)(party)].filter(Boolean).join(' · ')
}
