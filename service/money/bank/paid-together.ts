import { addDays } from '../../../model/dates'
import { rememberedBy } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { NEAR } from '../ledger/commission-sent'
import { type Journal, Lines } from '../ledger/ledger-records'
import { placeOf } from '../places/place-records'
import { freeEntries } from './bank-links'
import { type BankLine, BankLines } from './bank-records'

interface Free {
  entry: Rec<Journal>
  net: number
}

/** Among more of them, some add up by chance. */
const MOST = 10
/** A day with more is one of an account whose lines tell of all that moves. */
const LOOKED_AT = 200

/**
 * Entries of one day that only together come to a line, such as the rent and the gas that one cheque paid. Asked of many
 * lines, each day is read once.
 */
export function paidTogether(call: ReadCall) {
  const freeOn = rememberedBy(
    ([place, day]: [place: string, day: string]) => `${place} ${day}`,
    ([place, day]) => freeOnDay(call, place, day),
  )
  return ({ place, date, amount }: BankLine): Rec<Journal>[] => {
    if (placeOf(call, place).currency !== 'BDT') return []
    for (let apart = 0; apart <= NEAR; apart++)
      for (const day of new Set([addDays(date, -apart), addDays(date, apart)])) {
        const parts = freeOn([place, day]).filter(({ net }) => net / amount > 0 && net / amount < 1)
        const found = parts.length <= MOST ? addingUp(amount, parts) : undefined
        if (found) return found.map(({ entry }) => entry)
      }
    return []
  }
}

/** How several entries are told of as one. */
export const together = (entries: Journal[]) => ({
  no: entries.map(({ no }) => no).join(' + '),
  what: entries.map(({ what }) => what).join(' + '),
})

function addingUp(amount: number, [first, ...others]: Free[]): Free[] | undefined {
  if (!amount) return []
  if (!first || amount / first.net < 0) return undefined
  const rest = addingUp(amount - first.net, others)
  return rest ? [first, ...rest] : addingUp(amount, others)
}

/** What moved that day and no line tells of, neither a sorted one nor one of its own that waits. */
function freeOnDay(call: ReadCall, place: string, day: string): Free[] {
  const sides = call.records(Lines).find({ place, date: day }, { limit: LOOKED_AT })
  if (sides.length < 2 || sides.length === LOOKED_AT) return []
  const netOf = new Map(sides.map(({ journal, net }) => [journal, net as number]))
  const entries = freeEntries(call, place, [...netOf.keys()]).filter(({ shape }) => shape !== 'salary')
  if (entries.length < 2) return []
  const waiting = call
    .records(BankLines)
    .find({ place, state: 'waiting', date: { from: addDays(day, -NEAR), to: addDays(day, NEAR) } })
  return entries
    .map(entry => ({ entry, net: netOf.get(entry.id) ?? 0 }))
    .filter(({ net }) => !waiting.some(({ amount }) => amount === net))
}
