import { accountOf } from '../../../model/money/chart'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { namesOf, standingFor } from '../contacts/parties'
import { balancesWith, netOf } from '../ledger/balances'
import { type Journal, Journals, type Line, Lines } from '../ledger/ledger-records'
import { AHEAD } from './invoice-records'

/** What is left of a payment that a customer made ahead. */
export interface FreeMoney {
  id: string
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
 * What the books hold of a customer's money ahead, by the payments that brought it, the oldest first; without the lines of
 * an entry that is to be replaced. Of ten thousand that is found in a few queries, if not by the balance.
 */
export function freeAhead(call: ReadCall, customer: string, replaced: Line[] = []): FreeMoney[] {
  const names = namesOf(call, standingFor(call)(customer))
  const gone = replaced.filter(({ account, party }) => account === '2210' && names.includes(party))
  const held = balancesWith(call, names).filter(({ account }) => account === '2210')
  if (netOf(held) >= netOf(gone)) return []
  const [journals, party] = [call.records(Journals), { in: names }]
  const moved = new Map<string, number>()
  for (const [, journal, net] of call.records(Lines).pick({ party, account: '2210' }, ['journal', 'net']))
    moved.set(journal, (moved.get(journal) ?? 0) + net)
  for (const { journal } of gone) moved.delete(journal)
  const brought = [...moved].flatMap(([id, net]) => (net < 0 ? id : []))
  const payments = journals
    .pick({ id: { in: brought }, reversedBy: '', reverses: '' }, [
      ...(['shape', 'posted', 'intent', 'date', 'lateFor', 'corrects'] as const),
    ])
    .filter(([id, shape]) => shape !== 'invoice' && !(shape === 'manual' && isSoldBy(call, id)))
    .sort(([, , one], [, , other]) => one - other)
  // a journal can bring money of several customers
  const uses = journals
    .pick({ source: { in: payments.map(([id]) => AHEAD + id) }, reversedBy: '' }, ['source', 'amount'])
    .filter(([id]) => moved.has(id))
  const used = new Map<string, number>()
  for (const [, source, amount] of uses) used.set(source, (used.get(source) ?? 0) + amount)

  const others = new Map(moved)
  for (const [id] of [...payments, ...uses]) others.delete(id)
  let elsewhere = usedElsewhere(call, others)
  return payments.map(([id, _shape, posted, intent, date, lateFor, corrects]) => {
    const unused = -(moved.get(id) ?? 0) - (used.get(AHEAD + id) ?? 0)
    const left = Math.max(0, unused - elsewhere)
    elsewhere = Math.max(0, elsewhere - unused)
    const since = firstPosted(call, { posted, corrects })
    return { id, left, from: paysFrom({ intent, date, lateFor }), since }
  })
}

/** What a journal bills, or takes out of income, is earned later, as an invoice's months are: it isn't money for another one. */
const isSoldBy = (call: ReadCall, journal: string) =>
  call
    .records(Lines)
    .find({ journal })
    .some(({ account }) => account === '1210' || accountOf(account)?.type === 'income')

/** Paid back since, moved by a journal, or still on an invoice after its payment was undone; not what invoices earn later. */
function usedElsewhere(call: ReadCall, moved: ReadonlyMap<string, number>) {
  const entries = call
    .records(Journals)
    .findMany({ id: { in: [...moved.keys()] }, reversedBy: '', reverses: '' })
    .filter(({ shape, source }) => shape !== 'invoice' || source.startsWith(AHEAD))
  return Math.max(
    0,
    sumOf(entries, ({ id }) => moved.get(id) ?? 0),
  )
}

/** One that never got into the books has no place in them. */
function firstPosted(call: ReadCall, { posted, corrects }: Pick<Journal, 'posted' | 'corrects'>): number {
  const corrected = corrects ? call.records(Journals).need(corrects) : undefined
  return corrected?.posted ? firstPosted(call, corrected) : posted
}
