import { earlierOf, laterOf, monthEnd, monthStart, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { CHART, isOwedByName } from '../../../model/money/chart'
import type { OwedSide } from '../../../model/money/drill'
import { canBeOverdrawn, OVERDRAWABLE, PLACE_KINDS } from '../../../model/money/place'
import type { DrillPart } from '../../../model/money/reports'
import { sumOf } from '../../../model/numbers'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { standingFor } from '../contacts/parties'
import { balances, contactSums, netOf } from '../ledger/balances'
import { type Balance, CASH_ACCOUNTS, Lines } from '../ledger/ledger-records'
import { Places } from '../places/place-records'
import { unclaimableOf } from '../vat/unclaimable'

type Sum = Pick<Balance, 'account' | 'cash'> & { net: number }
type ContactSum = Sum & Pick<Balance, 'party'>

const ACCOUNTS = CHART.map(({ code }) => code)

/**
 * Adds up what a drill would list: whole months come from their balances, and only of a month that a span begins or
 * ends in the middle of are the lines added up.
 */
export function bookSums(call: ReadCall) {
  const today = todayBd(call.now)
  const standing = standingFor(call)
  const lines = call.records(Lines)
  const begin = balances(call).reduce(
    (first, { month }) => (month < first ? month : first),
    today.slice(0, 7),
  )

  // nothing lies after today
  const partsOf = (from: string, to: string) =>
    wholeMonths(laterOf(from, `${begin}-01`), to >= today ? monthEnd(today) : to)

  const linesWithin = (edges: Span[], accounts: readonly string[]) =>
    edges.flatMap(date =>
      lines
        .totals(['account', 'party', 'cash'], { where: { account: { in: accounts }, date }, sum: 'net' })
        .map(
          (row): ContactSum => ({
            ...{ account: String(row.account), party: String(row.party ?? '') },
            ...{ cash: Boolean(row.cash), net: row.sum },
          }),
        ),
    )

  const byAccount = keptByKey((from: string, to: string) => {
    const { months, edges } = partsOf(from, to)
    const rows: Sum[] = [...balances(call, months), ...linesWithin(edges, ACCOUNTS)]
    return groupBy(rows, ({ account }) => account)
  })

  /** Sums of these accounts by the contact under whom they count: there are thousands, so only where they matter. */
  const byContact = keptByKey((from: string, to: string, ...accounts: string[]) => {
    const { months, edges } = partsOf(from, to)
    const rows: ContactSum[] = [
      ...contactSums(call, { accounts, ...months }),
      ...linesWithin(edges, accounts),
    ]
    return groupBy(rows, ({ party }) => standing(party))
  })

  const placeSum = keptByKey((place: string, from: string, to: string) => {
    const { months, edges } = partsOf(from, to)
    return (
      netOf(balances(call, months).filter(row => row.place === place)) +
      sumOf(edges, date => lines.sum('net', { place, date }))
    )
  })

  /** The accounts on which the company owed their bank something. */
  const overdrawn = (on: string) =>
    call
      .records(Places)
      .find()
      .filter(({ id, kind }) => canBeOverdrawn(kind) && placeSum(id, `${begin}-01`, on) < 0)

  /** What one bank lent takes nothing off what lies in another. */
  const heldSum = (account: string, { sign, on }: OwedSide, from: string, to: string) => {
    const lent = sumOf(
      overdrawn(on).filter(({ kind }) => PLACE_KINDS[kind].account === account),
      ({ id }) => placeSum(id, from, to),
    )
    return sign === 1 ? netSum(byAccount(from, to).get(account) ?? []) - lent : lent
  }

  /** Who is owed although they are a customer, or owes as a supplier: whoever paid too much, or was paid too much. */
  const paidTooMuch = (account: string, on: string) =>
    [...byContact(`${begin}-01`, on, account)]
      .filter(([party, rows]) => party && netSum(rows) * usualSide(account) < 0)
      .map(([party]) => party)

  /** What others paid too much takes nothing off what is owed. */
  const sidedSum = (account: string, { sign, on }: OwedSide, from: string, to: string) => {
    const within = byContact(from, to, account)
    const apart = sumOf(paidTooMuch(account, on), party => netSum(within.get(party) ?? []))
    return sign === usualSide(account) ? netSum([...within.values()].flat()) - apart : apart
  }

  return {
    /** the first day that has entries */
    begin: `${begin}-01`,
    byContact,
    overdrawn,
    paidTooMuch,
    standing,
    sum({
      accounts,
      place,
      party,
      cash,
      partly,
      sided,
      held,
      sign = 1,
      from = `${begin}-01`,
      to = today,
    }: DrillPart): Poisha {
      if (place) return poisha(placeSum(place, from, to) * sign || 0)
      const asked = accounts ?? (cash ? ACCOUNTS.filter(code => !CASH_ACCOUNTS.includes(code)) : ACCOUNTS)
      const sumWithin = (codes: string[], from: string, to: string) => {
        const rows =
          party === undefined
            ? codes.flatMap(account => byAccount(from, to).get(account) ?? [])
            : (byContact(from, to, ...codes).get(party) ?? [])
        return sumOf(
          rows.filter(row => cash === undefined || row.cash === cash),
          ({ net }) => net,
        )
      }
      const isPartly = (account: string) => Boolean(partly?.accounts.includes(account))
      const isSided = (account: string) => Boolean(sided && isOwedByName(account))
      const isHeld = (account: string) => Boolean(held && OVERDRAWABLE.includes(account))
      const whole =
        sumWithin(
          asked.filter(account => !isPartly(account) && !isSided(account) && !isHeld(account)),
          from,
          to,
        ) +
        (sided ? sumOf(asked.filter(isSided), account => sidedSum(account, sided, from, to)) : 0) +
        (held ? sumOf(asked.filter(isHeld), account => heldSum(account, held, from, to)) : 0)
      const part = partly
        ? sumWithin(
            asked.filter(isPartly),
            laterOf(from, partly.from ?? from),
            earlierOf(to, partly.to ?? to),
          )
        : 0
      const apart = partly ? totalOf(unclaimableOf(call, partly), ({ sum }) => sum) : 0
      return poisha((whole + part + (partly?.from ? apart : -apart)) * sign || 0)
    },
  }
}

const netSum = (rows: Sum[]) => sumOf(rows, ({ net }) => net)

/** Customers usually owe, and suppliers are owed. */
export const usualSide = (account: string) => (account === '1210' ? 1 : -1)

interface Span {
  from: string
  to: string
}

/** The months that lie in a span as a whole, and its days before and after them. */
function wholeMonths(first: string, last: string): { months: Span; edges: Span[] } {
  if (first > last) return { months: { from: '9999', to: '' }, edges: [] }
  const from = first === monthStart(first) ? first : monthStart(first, 1)
  const to = last === monthEnd(last) ? last : monthEnd(last, -1)
  const months = { from: from.slice(0, 7), to: to.slice(0, 7) }
  if (from > to) return { months, edges: [{ from: first, to: last }] }
  return {
    months,
    edges: [
      ...(first < from ? [{ from: first, to: monthEnd(first) }] : []),
      ...(last > to ? [{ from: monthStart(last), to: last }] : []),
    ],
  }
}

/** A report asks for the same sums in many of its lines. */
function keptByKey<Found>(find: (...key: string[]) => Found) {
  const found = remembered((key: string) => find(...key.split(' ')))
  return (...key: string[]) => found(key.join(' '))
}

export type BookSums = ReturnType<typeof bookSums>
