import { groupBy } from '../../../model/group-by'
import { accountOf } from '../../../model/money/chart'
import { formatMoney } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { namesOf, standingFor } from '../contacts/parties'
import { netOf } from '../ledger/balances'
import { type Journal, Journals, type Line, Lines } from '../ledger/ledger-records'
import { AHEAD, CUSTOMERS, paymentOf } from './invoice-records'
import { dueTo } from './open-invoices'

/** What is left of the money that a customer had ahead by one entry. */
export interface FreeMoney {
  id: string
  /** below nothing where it went back to them, or was used, before it came */
  left: number
  /** it is meant for invoices of this day or later */
  from: string
  /** its place in the books, or that of the first one it corrects */
  since: number
}

export const isPaidAhead = ({ intent, card }: Journal) =>
  intent === 'paid_ahead' ||
  ((intent === 'other_in' || intent === 'personal_account_in') && card?.account_id === '2210')

/** Onto a director's own account customers pay what they owe in no other way, so that pays whatever is open. */
export const paysFrom = ({ intent, date, lateFor }: Paid) =>
  intent === 'personal_account_in' ? '' : (lateFor ?? date)

type Paid = Pick<Journal, 'intent' | 'date'> & { lateFor?: string | null }

/**
 * A customer's money ahead is what the books hold of it, less what is sold already and earned later. It lies with the
 * latest payments that brought it, the oldest first; where more was taken than there is, with what took it last.
 */
export function freeAhead(call: ReadCall, customer: string): FreeMoney[] {
  const brought = broughtBy(call, namesOf(call, standingFor(call)(customer)))
  let rest = sumOf([...brought.values()])
  const sign = Math.sign(rest)
  const entries = [...brought].flatMap(([id, amount]) => (amount * sign > 0 ? id : []))
  return call
    .records(Journals)
    .pick({ id: { in: entries }, reversedBy: '' }, ['posted', 'intent', 'date', 'lateFor', 'corrects'])
    .sort(([, one], [, other]) => other - one)
    .map(([id, posted, intent, date, lateFor, corrects]) => {
      const left = sign * Math.min(sign * rest, sign * (brought.get(id) ?? 0))
      rest -= left
      const from = left > 0 ? paysFrom({ intent, date, lateFor }) : ''
      return { id, left, from, since: firstPosted(call, { posted, corrects }) }
    })
    .reverse()
}

/** What can go back to a customer once these lines are undone: what they have ahead, were credited, or paid too much. */
export function toGetBack(call: ReadCall, customer: string, replaced: Line[]) {
  const names = namesOf(call, standingFor(call)(customer))
  const own = replaced.filter(({ account, party }) => CUSTOMERS.includes(account) && names.includes(party))
  const ahead = sumOf(freeAhead(call, customer), ({ left }) => left)
  return poisha(Math.max(0, netOf(own) + ahead + Math.max(0, dueTo(call, customer))))
}

/** What paid an invoice stays there, and would be missed by nobody who looks at what is open. */
export const paidBackWarning = (amount: Poisha, theirs: Poisha) =>
  amount > theirs
    ? `By the books ${formatMoney(theirs)} is theirs to get back. What goes beyond that they owe again, until a credit note or a payment covers it.`
    : undefined

/** What each entry brought a customer ahead, less what was used of it on invoices; below nothing where it took some. */
function broughtBy(call: ReadCall, names: string[]) {
  const where = { party: { in: names }, account: '2210' }
  const moved = new Map(
    call
      .records(Lines)
      .totals(['journal'], { where, sum: 'net' })
      .map(({ journal, sum }) => [String(journal), -sum]),
  )
  const entries = call
    .records(Journals)
    .pick({ id: { in: [...moved.keys()] }, reversedBy: '', reverses: '' }, ['shape', 'source', 'movesDue'])
    // what invoices earn later is no money for others
    .filter(([, shape, source]) => shape !== 'invoice' || source.startsWith(AHEAD))
    .map(([id, shape, source, movesDue]) => ({
      ...{ id, source, amount: moved.get(id) ?? 0 },
      sold: shape === 'manual' && !names.some(name => movesDue?.includes(name)) && soldBy(call, id, names),
    }))
  const brought = new Map<string, number>()
  const add = (id: string, amount: number) => brought.set(id, (brought.get(id) ?? 0) + amount)
  const billed = sumOf(entries, ({ sold, amount }) => (sold === 'billed' ? amount : 0))
  for (const [sold, own] of groupBy(entries, entry => entry.sold)) {
    // what some journals billed, others earn
    const taken = sumOf(own, ({ amount }) => amount) + (sold === 'later' ? Math.max(0, billed) : 0)
    const taker = own.find(({ amount }) => amount < 0)
    if (!sold) for (const { id, source, amount } of own) add(paymentOf({ id, source }), amount)
    else if (taken < 0 && taker) add(taker.id, taken)
  }
  return brought
}

/**
 * What journals put off, or bill, is earned later too, and others of them earn it or take it back: only what those take
 * beyond that is a customer's money.
 */
function soldBy(call: ReadCall, journal: string, names: string[]) {
  const lines = call.records(Lines).find({ journal })
  if (lines.some(({ account }) => accountOf(account)?.type === 'income')) return 'later'
  const isBill = lines.some(({ account, party }) => account === '1210' && names.includes(party))
  return isBill ? 'billed' : undefined
}

/** One that never got into the books has no place in them. */
function firstPosted(call: ReadCall, { posted, corrects }: Pick<Journal, 'posted' | 'corrects'>): number {
  const corrected = corrects ? call.records(Journals).need(corrects) : undefined
  return corrected?.posted ? firstPosted(call, corrected) : posted
}
