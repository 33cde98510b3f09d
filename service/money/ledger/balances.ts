import { monthStart } from '../../../model/dates'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { type Balance, Balances, Lines } from './ledger-records'

/** Every balance of every month; after a save only those are read that it changed. */
const kept = keptWhile<Map<string, Rec<Balance>>>([Balances], (call, earlier) => {
  const rows = new Map(earlier?.found)
  for (const row of call.records(Balances).since(earlier?.seq ?? 0).written) rows.set(row.id, row)
  return rows
})

export const balances = (call: ReadCall) => [...kept(call).values()]

export const netOf = (rows: Pick<Balance, 'net'>[]) => poisha(rows.reduce((sum, { net }) => sum + net, 0))

/** What lies in each place by the books. */
export function placeTotals(call: ReadCall) {
  const totals = new Map<string, { net: Poisha; fc: number; lines: number; last: string }>()
  for (const { place, net, fc, lines, last } of balances(call)) {
    if (!place) continue
    const before = totals.get(place)
    totals.set(place, {
      net: poisha((before?.net ?? 0) + net),
      fc: (before?.fc ?? 0) + fc,
      lines: (before?.lines ?? 0) + lines,
      last: before && before.last > last ? before.last : last,
    })
  }
  return totals
}

/** What a place held at the end of a day, in taka and in its own currency. */
export function placeOn(call: ReadCall, place: string, day: string) {
  const month = day.slice(0, 7)
  const before = call.records(Balances).find({ place })
  const earlier = before.filter(row => row.month < month)
  const within = call.records(Lines).find({ place, date: { from: monthStart(day), to: day } })
  return {
    net: poisha(netOf(earlier) + netOf(within)),
    fc: [...earlier, ...within].reduce((sum, { fc }) => sum + fc, 0),
  }
}
