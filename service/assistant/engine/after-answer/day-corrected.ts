import type { ReadCall } from '../../../kernel/call'
import { timeOf } from '../days/time-before'
import type { Turn, Use } from '../engine'
import { timesOf } from '../reading/slots-of'
import { isJustBefore, lastUses } from './how-it-stands'

/** "When did I leave yesterday?", "I left at 6, correct it": on the day that was just told, where it was one of their own. */
export function onDayCorrected(call: ReadCall, turn: Turn, use: Use): Use {
  const last = lastUses(turn.messages).at(-1)
  const shown = turn.skills.find(({ name }) => name === last?.skill)
  const isOwn = !last?.values.who || last.values.who === 'me'
  if (shown?.correctedBy !== use.skill || !isOwn || use.values.day || !isJustBefore(turn, last)) return use
  const then = timeOf(call, turn.skills, last)
  const [day] = timesOf(shown).flatMap(([name]) => last?.values[name] ?? [])
  const isOneDay = then ? then.from === then.to : shown.name === 'attendance_mine'
  return isOneDay ? { ...use, values: { ...use.values, day: day ?? 'today' } } : use
}
