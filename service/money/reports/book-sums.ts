import { earlierOf, laterOf, monthEnd, monthStart, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { CHART } from '../../../model/money/chart'
import type { DrillPart } from '../../../model/money/reports'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { standingFor } from '../contacts/parties'
import { balances } from '../ledger/balances'
import { CASH_ACCOUNTS, Lines } from '../ledger/ledger-records'

interface Sum {
  account: string
  party: string
  cash: boolean
  net: number
}

const ACCOUNTS = CHART.map(({ code }) => code)

/**
 * Adds up what a drill would list: whole months come from their balances, and only of a month that a span begins or
 * ends in the middle of are the lines added up.
 */
export function bookSums(call: ReadCall) {
  const all = balances(call)
  const today = todayBd(call.now)
  const standing = standingFor(call)
  const lines = call.records(Lines)
  const begin = all.reduce((first, { month }) => (month < first ? month : first), today.slice(0, 7))

  const partsOf = (from: string, to: string) => {
    const first = from <= `${begin}-01` ? `${begin}-01` : from
    // nothing lies after today
    const last = to >= today ? monthEnd(today) : to
    const whole = {
      from: first === monthStart(first) ? first : monthStart(first, 1),
      to: last === monthEnd(last) ? last : monthEnd(last, -1),
    }
    if (first > last) return { whole: { from: '9999', to: '' }, edges: [] }
    if (whole.from > whole.to) return { whole, edges: [{ from: first, to: last }] }
    return {
      whole,
      edges: [
        ...(first < whole.from ? [{ from: first, to: monthEnd(first) }] : []),
        ...(last > whole.to ? [{ from: monthStart(last), to: last }] : []),
      ],
    }
  }

  const known = new Map<string, Map<string, Sum[]>>()
  const within = (from: string, to: string) => {
    const key = `${from} ${to}`
    const before = known.get(key)
    if (before) return before
    const { whole, edges } = partsOf(from, to)
    const [first, last] = [whole.from.slice(0, 7), whole.to.slice(0, 7)]
    const found = groupBy(
      [
        ...all.filter(({ month }) => month >= first && month <= last),
        ...edges.flatMap(date =>
          lines
            .totals(['account', 'party', 'cash'], { where: { account: { in: ACCOUNTS }, date }, sum: 'net' })
            .map(row => ({
              account: String(row.account),
              party: String(row.party ?? ''),
              cash: Boolean(row.cash),
              net: row.sum,
            })),
        ),
      ],
      ({ account }) => account,
    )
    known.set(key, found)
    return found
  }

  const placeSum = (place: string, from: string, to: string) => {
    const { whole, edges } = partsOf(from, to)
    const [first, last] = [whole.from.slice(0, 7), whole.to.slice(0, 7)]
    const months = all.filter(row => row.place === place && row.month >= first && row.month <= last)
    return (
      months.reduce((sum, { net }) => sum + net, 0) +
      edges.reduce((sum, date) => sum + lines.sum('net', { place, date }), 0)
    )
  }

  return {
    /** the first day that has entries */
    begin: `${begin}-01`,
    within,
    standing,
    sum({
      accounts,
      place,
      party,
      cash,
      partly,
      sign = 1,
      from = `${begin}-01`,
      to = today,
    }: DrillPart): Poisha {
      if (place) return poisha(placeSum(place, from, to) * sign || 0)
      const rows = within(from, to)
      const fewer = partly && within(laterOf(from, partly.from ?? from), earlierOf(to, partly.to ?? to))
      const asked = accounts ?? (cash ? ACCOUNTS.filter(code => !CASH_ACCOUNTS.includes(code)) : ACCOUNTS)
      let sum = 0
      for (const account of asked)
        for (const row of (partly?.accounts.includes(account) ? fewer : rows)?.get(account) ?? [])
          if (
            (cash === undefined || row.cash === cash) &&
            (party === undefined || standing(row.party) === party)
          )
            sum += row.net
      return poisha(sum * sign || 0)
    },
  }
}

export type BookSums = ReturnType<typeof bookSums>
