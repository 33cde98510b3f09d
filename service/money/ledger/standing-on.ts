import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { type Journal, Journals } from './ledger-records'

/** How far back somebody looks: to the end of a day, or to when an entry got into the books. */
export type Until = Pick<Where<Journal>, 'date' | 'posted'>

/** Which of these entries the books held on a day: what was undone later still stood then. */
export const standingOn = (call: ReadCall, entries: string[], day: string) =>
  standingUntil(call, entries, { date: { to: day } })

export function standingUntil(call: ReadCall, entries: string[], until: Until) {
  const thereOf = (ids: string[]) =>
    call.records(Journals).pick({ id: { in: ids }, posted: { from: 1 }, ...until }, ['reversedBy'])
  const there = thereOf(entries)
  const undone = new Set(thereOf(there.flatMap(([, reversedBy]) => reversedBy || [])).map(([id]) => id))
  return new Set(there.filter(([, reversedBy]) => !undone.has(reversedBy)).map(([id]) => id))
}
