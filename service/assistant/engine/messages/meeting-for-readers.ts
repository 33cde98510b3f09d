import { ANY_TIME_OF_DAY } from '../../../kernel/time-of-day'
import { pointsTold, toldRightBefore } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { timeHandled } from '../days/time-handled'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { strangerHandled } from '../names/stranger-handled'
import { personIn } from '../names/whom-meant'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { writesToOthers } from './says-nothing'

/** "Book a meeting with Azad Rahman on Monday at 11", "tell Fahim about the meeting": he reads with whom it is, and when. */
export function withMeetingNamed(thinking: Thinking, use: Use): Use {
  const { call, turn, last } = thinking
  const { what, who } = use.values
  const skill = turn.skills.find(({ name }) => name === use.skill)
  if (!skill || !writesToOthers(skill) || typeof what !== 'string') return use
  const event = MISSES.test(what) && onlyEventIn(toldRightBefore(turn.messages))
  if (event) return { ...use, values: { ...use.values, what: `${event}: ${what}` } }
  const [meeting] = THE_MEETING.exec(what) ?? []
  const [inBangla] = MEETING_IN_BANGLA.exec(what) ?? []
  if (!meeting && !inBangla) return use
  const before = turn.messages.findLast(said => said.who === 'skill' && said.use === last?.id)
  if (!last || !/\b(?:meet(?:ing)?|met)\b/i.test(before?.text ?? '')) return use
  const [only, ...others] = Array.from(before?.text.matchAll(MEETING_LISTED) ?? [], ([, name]) => name)
  const name =
    strangerHandled(turn, who) ?? personIn(call, turn.skills, [last]) ?? (others.length ? undefined : only)
  const idOf = (one: unknown) => peopleNamed(call, String(one)).people[0]?.id
  // they know of their own
  if (!name || (idOf(name) && idOf(name) === idOf(who))) return use
  const told = (text: string) => ({ ...use, values: { ...use.values, what: text } })
  if (inBangla) return told(`${name}${/[a-z]/i.test(inBangla) ? ' er sathe' : '-এর সাথে'} ${what}`)
  const tellsWhen =
    daysIn(what, clockOf(call)).length > 0 || new RegExp(ANY_TIME_OF_DAY.source, 'iu').test(what)
  const when = tellsWhen ? undefined : timeHandled(thinking)
  const whole = [meeting, 'with', name, when].filter(Boolean).join(' ')
  return told(what.replace(THE_MEETING, () => whole))
}

/** "- Sat 6 Feb, 11:00: [Meeting with Dr. Mehedi Hasan](leads:2)" */
const MEETING_LISTED = /\[Meeting with ([^\]]+)\]\(/g

/** "- Sun 7 Feb, 10:00: Nasima Akter (comes)" */
function onlyEventIn(told: string) {
  const [when, ...others] = pointsTold(told).flatMap(point => EVENT.exec(point)?.[0] ?? [])
  return when && !others.length && `the ${/\binterview/i.test(told) ? 'interview' : 'meeting'} on ${when}`
}
const EVENT = /^\p{Lu}\p{Ll}{2} \d{1,2} \p{Lu}\p{Ll}{2}, \d{1,2}:\d\d(?=: )/u
/** "I can't come", "I'll be 15 minutes late", "ami parbo na" */
const MISSES = writtenSo(
  "^(?:sorry,? )?(?:i|we)(?:(?: can['’]?t| cannot| won['’]?t| will not)(?: (?:come|attend|make it|be there|join))?|(?:['’]ll| will) be (?:[\\p{L}\\p{N}]+ ){0,3}late)[^\\p{L}]*$",
  '|^(?:ami|amar|আমি|আমার) (?:ektu |একটু )?(?:late|deri|লেট|দেরি) (?:hobo|hobe|হবো?|হবে)[^\\p{L}\\p{M}]*$',
  '|^(?:(?:ami|amra|আমি|আমরা) )?(?:(?:(?:ash?|je|thak)te|(?:আস|যে|থাক)তে) )?(?:parbo?|ash?bo|jabo|thakbo|পারবো?|আসবো?|যাবো?|থাকবো?) (?:na|না)[^\\p{L}\\p{M}]*$',
)

const THE_MEETING =
  /(?<!\p{L})(?:the|that|this|our|my) (?:meeting|appointment)(?! (?:with|about|room|of|for)(?!\p{L}))(?!\p{L})/iu
const MEETING_IN_BANGLA = writtenSo('^(?:meeting|মিটিং)(?= ?(?:ta|er|e|টা|এর|ের|এ|ে)(?![\\p{L}\\p{M}]))')
