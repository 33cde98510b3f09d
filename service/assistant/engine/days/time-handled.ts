import type { ReadCall } from '../../../kernel/call'
import { ANY_TIME_OF_DAY } from '../../../kernel/time-of-day'
import { isJustBefore } from '../after-answer/how-it-stands'
import { LINK, pointsTold } from '../after-answer/points-told'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { clockOf } from './company-clock'
import { daysIn, FIRST_DAY } from './read-days'
import { onDays, timeOf } from './time-before'

/** "Book a meeting on Monday at 11" (done), "who is off on Sunday?": when that is, for whoever reads of it later. */
export function timeHandled({ call, turn, last }: Pick<Thinking, 'call' | 'turn' | 'last'>) {
  if (!last || !isJustBefore(turn, last)) return undefined
  const done = turn.messages.findLast(said => said.who === 'skill' && said.use === last.id)
  const { details = '' } =
    (done?.who === 'skill' && done.details ? done : turn.cards?.find(({ use }) => use === last.id)) ?? {}
  const lines = details.split('\n')
  const told = lines.flatMap(line => {
    // the return “Jan 2027” is due on one day
    const beside = daysIn(line.replaceAll(LINK, ''), clockOf(call))
    const [days, ...others] = beside.length ? beside : daysIn(line, clockOf(call))
    const [hour = ''] = new RegExp(ANY_TIME_OF_DAY.source, 'iu').exec(line) ?? []
    // “by the end of January” has no first day
    return days && !others.length
      ? { on: onDays(days.from === FIRST_DAY ? days.to : days.from, days.to), hour }
      : []
  })
  const [only, ...more] = new Set(told.map(({ on }) => on))
  const hour = told.find(one => one.hour)?.hour
  const asked = nextTold(call, turn, done?.text) ?? timeOf(call, turn.skills, last)
  if (more.length) return undefined
  return only ? only + (hour ? ` at ${hour}` : '') : asked && onDays(asked.from, asked.to)
}

/** "When is the next holiday?": the first day that was told; of a list that isn't in order, nobody can tell. */
function nextTold(call: ReadCall, { messages }: Turn, told = '') {
  const clock = clockOf(call)
  const question = messages
    .slice(
      0,
      messages.findLastIndex(({ text }) => text === told),
    )
    .findLast(isAsked)
  if (!ASKS_WHEN.test(question?.text ?? '')) return undefined
  // “Your leave from today on:” stands above the days that are meant
  const listed = pointsTold(told)
  const ahead = (listed.length ? listed : told.split('\n'))
    .flatMap(line => daysIn(line.replaceAll(LINK, '$1').replaceAll('**', ''), clock))
    .filter(({ to }) => to >= clock.today)
  const days = ahead.filter(({ from, to }) => (listed.length || from === to) && from >= clock.today)
  const [first] = days
  // "to be finished by 5 Apr" is a day as well
  const isSure = ASKS_NEXT.test(question?.text ?? '') || ahead.every(({ to }) => to === first?.to)
  return isSure && days.every(({ from }) => first && from >= first.from) ? first : undefined
}

const isAsked = ({ who }: Turn['messages'][number]) => who === 'person'
const NEXT = 'next|porer|agami|পরের|আগামী|পরবর্তী'
const ASKS_NEXT = writtenSo(`(?<![\\p{L}\\p{M}])(?:${NEXT})(?![\\p{L}\\p{M}])`)
const ASKS_WHEN = writtenSo(`(?<![\\p{L}\\p{M}])(?:when|which day|kobe|কবে|${NEXT})(?![\\p{L}\\p{M}])`)
