import { addDays, monthStart, periodText } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import type { Skill, Slot } from '../../kernel/skill'
import { clockOf } from './company-clock'
import type { Turn, Use } from './engine'
import type { Clock } from './named-days'
import { daysIn } from './read-days'
import { tellsOfBefore } from './read-request'
import { tenseOf } from './read-values'

/** "Expenses last month", "and the month before?": the one before that which they asked about. */
export function withTimeBefore(call: ReadCall, text: string, { messages }: Turn) {
  const said = TIME_BEFORE.exec(text)
  if (!said) return text
  const earlier = messages.slice(
    0,
    messages.findLastIndex(({ who }) => who === 'person'),
  )
  const last = earlier.flatMap(one => (one.who === 'vexo' && one.uses) || []).at(-1)
  const asked = timeOf(last, clockOf(call))
  if (!asked) return text
  const to = addDays(asked.from, -1)
  const { day, week, month } = said.groups ?? {}
  const from = day ? to : week ? addDays(to, -6) : month ? monthStart(to) : `${to.slice(0, 4)}-01-01`
  return `and ${periodText(from)} to ${periodText(to)}?`
}

const timeOf = (last: Use | undefined, clock: Clock) =>
  Object.values(last?.values ?? {}).flatMap(value => daysIn(String(value), clock))[0]

/** "Who was late yesterday", "and on Sunday?": a bare day lies where the last question was. */
export function timeBefore(call: ReadCall, skill: Skill, { messages }: Turn, last: Use | undefined) {
  const clock = clockOf(call, tenseOf(call, skill))
  const beside = timeOf(last, clock)
  const [before] = messages.filter(({ who }) => who === 'person').slice(-2)
  if (clock.tense) return { tense: clock.tense, beside }
  if (beside && beside.from > clock.today) return { tense: 'coming' as const, beside }
  const isPast =
    (beside && beside.to < clock.today) ||
    tellsOfBefore(before?.text ?? '') ||
    Object.values<Slot>(skill.takes).some(({ isOver }) => isOver)
  return { tense: isPast ? ('past' as const) : undefined, beside }
}

const GOES_ON = '(?:(?:and|what about|how about|ar|আর)\\s+)?(?:(?:in|for|on)\\s+)?'
/** "The month before", "tar ager mashe" */
const TIME_BEFORE = new RegExp(
  `^${GOES_ON}(?:the|tar|er|তার|এর) (?:(?:ager|আগের) )?(?:(?<day>day|din|দিন)|(?<week>week|sh?optaho?|সপ্তাহ)|(?<month>month|mash?|মাস)|year|bochor|বছর)(?:(?<=ager.*)(?:e|er)?|(?<=আগের.*)(?:ে|ের|র)?|(?<=the.*) before)[^\\p{L}\\p{M}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
