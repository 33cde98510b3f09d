import { addDays, todayBd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { approvedLeave } from './leave-records'

/** What waits for somebody can wait for these days; beyond them, others hear of it as well. */
const CAN_WAIT = 3

/** Who of these is on leave and not back for days, with the last day of it. */
export function longAway(call: ReadCall, people: string[]): ReadonlyMap<string, string> {
  if (!people.length) return new Map()
  const today = todayBd(call.now)
  return new Map(
    approvedLeave(call, today, today, { in: people })
      .filter(({ end }) => end >= addDays(today, CAN_WAIT))
      .map(({ personId, end }) => [personId, end]),
  )
}
