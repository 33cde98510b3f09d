import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { netOf, placeTotals } from './balances'
import { Journals, type Line, Lines } from './ledger-records'

/** What is in the books of an entry that another one is to replace, until it is undone. */
export function replacedLines(call: ReadCall, id: string): Line[] {
  const journal = id && call.records(Journals).get(id)
  if (!journal) return []
  // a correction that waits goes with what it corrects
  if (!journal.posted) return replacedLines(call, journal.corrects)
  return journal.reversedBy ? [] : call.records(Lines).find({ journal: id })
}

/** What lies in a place once these lines are undone. */
export function heldWithout(call: ReadCall, place: string, replaced: Line[]) {
  const { net = 0, fc = 0 } = placeTotals(call).get(place) ?? {}
  const gone = replaced.filter(line => line.place === place)
  return { net: poisha(net - netOf(gone)), fc: fc - gone.reduce((sum, line) => sum + line.fc, 0) }
}
