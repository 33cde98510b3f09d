import { accountOf } from '../../../model/money/chart'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { namesOf, standingFor } from '../contacts/parties'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { AHEAD } from './invoice-records'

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

/** What each entry brought a customer ahead, less what was used of it on invoices; below nothing where it took some. */
function broughtBy(call: ReadCall, names: string[]) {
  const moved = new Map<string, number>()
  const lines = call.records(Lines).pick({ party: { in: names }, account: '2210' }, ['journal', 'net'])
  for (const [, journal, net] of lines) moved.set(journal, (moved.get(journal) ?? 0) - net)
  const entries = call
    .records(Journals)
    .pick({ id: { in: [...moved.keys()] }, reversedBy: '', reverses: '' }, ['shape', 'source', 'movesDue'])
  const brought = new Map<string, number>()
  const sold = { later: { sum: 0, last: '' }, billed: { sum: 0, last: '' } }
  for (const [id, shape, source, movesDue] of entries) {
    const amount = moved.get(id) ?? 0
    const as = shape === 'manual' && !movesDue && soldBy(call, id, names)
    if (as) sold[as] = { sum: sold[as].sum + amount, last: amount < 0 ? id : sold[as].last }
    else if (source.startsWith(AHEAD)) add(brought, source.slice(AHEAD.length), amount)
    // what invoices earn later is no money for others
    else if (shape !== 'invoice') add(brought, id, amount)
  }
  for (const { sum, last } of Object.values(sold)) if (sum < 0) add(brought, last, sum)
  return brought
}

const add = (sums: Map<string, number>, id: string, amount: number) =>
  sums.set(id, (sums.get(id) ?? 0) + amount)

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
