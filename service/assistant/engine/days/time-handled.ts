import { ANY_TIME_OF_DAY } from '../../../kernel/time-of-day'
import { isJustBefore } from '../after-answer/how-it-stands'
import type { Thinking } from '../thinking'
import { clockOf } from './company-clock'
import { daysIn } from './read-days'
import { onDays, timeOf } from './time-before'

/** "Book a meeting on Monday at 11" (done), "who is off on Sunday?": when that is, for whoever reads of it later. */
export function timeHandled({ call, turn, last }: Pick<Thinking, 'call' | 'turn' | 'last'>) {
  if (!last || !isJustBefore(turn, last)) return undefined
  const done = turn.messages.findLast(said => said.who === 'skill' && said.use === last.id)
  const { details = '' } =
    (done?.who === 'skill' && done.details ? done : turn.cards?.find(({ use }) => use === last.id)) ?? {}
  const lines = details.split('\n')
  const told = lines.flatMap(line => {
    const [days, ...others] = daysIn(line, clockOf(call))
    const [hour = ''] = new RegExp(ANY_TIME_OF_DAY.source, 'iu').exec(line) ?? []
    return days && !others.length ? { on: onDays(days.from, days.to), hour } : []
  })
  const [only, ...more] = new Set(told.map(({ on }) => on))
  const hour = told.find(one => one.hour)?.hour
  const asked = timeOf(call, turn.skills, last)
  if (more.length) return undefined
  return only ? only + (hour ? ` at ${hour}` : '') : asked && onDays(asked.from, asked.to)
}
