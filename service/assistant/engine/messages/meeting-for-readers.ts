/*
 * Puts into a message which meeting, interview or notice it speaks of, as its reader has only the
 * message to go by. A use of meeting_ask gets a topic instead. For other skills that write to
 * people, a message that only says who comes gets the event from the last answer put before it.
 * Failing that, “the meeting” is completed with a name and, where the message has none, a time.
 * Wherever nothing fits, the use is returned unchanged.
 */
import { ANY_TIME_OF_DAY } from '../../../kernel/time-of-day'
import { pointsTold, toldRightBefore } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { timeHandled } from '../days/time-handled'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { strangerHandled } from '../names/stranger-handled'
import { personIn } from '../names/whom-meant'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { questionBefore } from '../tasks/title-as-told'
import type { Thinking } from '../thinking'
import { writesToOthers } from './says-nothing'
import { ASKS_NEXT, topicBefore } from './topic-asked'

/** "Book a meeting with Azad Rahman on Monday at 11", "tell Fahim about the meeting": he reads with whom it is, and when. */
export function withMeetingNamed(thinking: Thinking, use: Use): Use {
  const { call, turn, last } = thinking
  const { what, who } = use.values
  if (use.skill === 'meeting_ask') return withMatterNamed(thinking, use)
  const skill = turn.skills.find(({ name }) => name === use.skill)
  if (!skill || !writesToOthers(skill) || typeof what !== 'string') return use
  const events =
    !daysIn(what, clockOf(call)).length && isOfComing(what) ? eventsIn(toldRightBefore(turn.messages)) : []
  const [next, ...more] = events
  // Of several events the first is taken only if the question before matches ASKS_NEXT; otherwise
  // none is, and `it` is marked as unsaid where the skill takes it.
  const event = more.length && !ASKS_NEXT.test(questionBefore(turn)) ? undefined : next
  if (event) return { ...use, values: { ...use.values, what: `${event}: ${what}` } }
  if (next && skill.takes.it) return { ...use, values: { ...use.values, it: 'unsaid' } }
  const [meeting] = THE_MEETING.exec(what) ?? []
  const [inBangla] = MEETING_IN_BANGLA.exec(what) ?? []
  if (!meeting && !inBangla) return use
  const before = turn.messages.findLast(said => said.who === 'skill' && said.use === last?.id)
  if (!last || !/\b(?:meet(?:ing)?|met)\b/i.test(before?.text ?? '')) return use
  const [only, ...others] = Array.from(before?.text.matchAll(MEETING_LISTED) ?? [], ([, name]) => name)
  const name =
    strangerHandled(turn, who) ?? personIn(call, turn.skills, [last]) ?? (others.length ? undefined : only)
  // The first check on idOf(name) matters: two names that find nobody both give undefined, and
  // would pass for the same person.
  const idOf = (one: unknown) => peopleNamed(call, String(one)).people[0]?.id
  // they know of their own
  if (!name || (idOf(name) && idOf(name) === idOf(who))) return use
  const told = (text: string) => ({ ...use, values: { ...use.values, what: text } })
  // The suffix follows the script of the matched word: “meeting ta kobe” becomes “Azad Rahman er
  // sathe meeting ta kobe”.
  if (inBangla) return told(`${name}${/[a-z]/i.test(inBangla) ? ' er sathe' : '-এর সাথে'} ${what}`)
  // A day or time in the message itself stands, so that it doesn't end up with two.
  const tellsWhen =
    daysIn(what, clockOf(call)).length > 0 || new RegExp(ANY_TIME_OF_DAY.source, 'iu').test(what)
  const when = tellsWhen ? undefined : timeHandled(thinking)
  const whole = [meeting, 'with', name, when].filter(Boolean).join(' ')
  // Given as a function, since a `$` in a plain replacement string would be read as a pattern.
  return told(what.replace(THE_MEETING, () => whole))
}

/** "Is the payroll approved?", "meeting with Kamal at 11 about that"; whom “them” means is looked up as in any message */
function withMatterNamed({ call, turn, asked }: Thinking, use: Use): Use {
  const [, , many] = ABOUT_IT.exec(asked.text) ?? []
  if (use.values.topic || !ABOUT_IT.test(asked.text)) return use
  const topic = many ? `to talk about ${many}` : topicBefore(call, turn, String(use.values.who))
  return topic ? { ...use, values: { ...use.values, topic } } : use
}
/**
 * The pronoun has to end its phrase: “about that” and “about that on Monday” match, “about that
 * order” doesn't.
 */
const ABOUT_IT =
  /(?<!\p{L})(?:about|discuss|regarding|on|over) (?:(it|this|that)|(them|those))(?=[\s.!]*$|[,;.]| (?:on|at|tomorrow|today|for)(?!\p{L}))/iu

/** "- Sat 6 Feb, 11:00: [Meeting with Dr. Mehedi Hasan](leads:2)" */
const MEETING_LISTED = /\[Meeting with ([^\]]+)\]\(/g

/** "- Sun 7 Feb, 10:00: Nasima Akter (comes)", "[Lunch together on the roof](notices:2), from Ayesha Rahman:" */
function eventsIn(told: string) {
  const [, notice] = NOTICE_READ.exec(told) ?? []
  if (notice) return [`“${notice}”`]
  // One mention of an interview anywhere in the answer makes every point in it an interview.
  const kind = /\binterview/i.test(told) ? 'interview' : 'meeting'
  return pointsTold(told).flatMap(point => {
    // “Sun 7 Feb, 10:00: Nasima Akter (comes)” gives “Sun 7 Feb, 10:00”; a point that doesn't
    // begin with day and time is dropped.
    const [when] = EVENT.exec(point) ?? []
    return when ? `the ${kind} on ${when}` : []
  })
}
const EVENT = /^\p{Lu}\p{Ll}{2} \d{1,2} \p{Lu}\p{Ll}{2}, \d{1,2}:\d\d(?=: )/u
const NOTICE_READ = /^\[([^\]]+)\]\(notices:\d+\), from /u

/** "I can't come to that", "come 10 min early", "ami parbo na", "time moto thakte": nothing in it but who comes, and how late */
function isOfComing(what: string) {
  const words = comparable(what)
    .split(/[^\p{L}\p{M}\p{N}'’]+/u)
    .filter(Boolean)
  // “come 10 min early” passes, but “come early with the samples” fails on “with”, which is in
  // neither list. Empty text fails too, for want of a word of coming.
  return words.some(word => COMES.test(word)) && words.every(word => COMES.test(word) || AROUND.test(word))
}
const COMES = writtenSo(
  '^(?:com(?:e|es|ing)|attend|join|late|early|earlier|there|make|time',
  '|(?:ash?|je|thak)te|(?:ash?|ja|thak)(?:bo?|be|ben)|parbo?|deri|moto',
  '|(?:আস|যে|থাক)তে|(?:আস|যা|থাক)(?:বো?|বে|বেন)|পারবো?|দেরি|লেট|মতো?)$',
)
/**
 * Each word is matched whole, so a word added here lets more messages have an event put before
 * them.
 */
const AROUND = writtenSo(
  "^(?:sorry|please|pls|to|i|we|you|can['’]?t|cannot|won['’]?t|will|not|['’]?ll|(?:i|we)['’]ll|be|is|should|must|has|have|it|that|this|on|in|an?|few|little|bit|half|too|able|\\d+|ten|five|min(?:ute)?s?|hours?",
  '|ami|amra|amar|apni|ektu|na|hob[oe]|somoy|shomoy|tate|[oe]tay|[oe]tate|age|agei?|pore',
  '|আমি|আমরা|আমার|আপনি|একটু|না|হবো?|হবে|সময়|টাইম|মিনিট|[এও]টা(?:য়|তে)|আগে|পরে|[০-৯]+)$',
)

/**
 * “The meeting with Kamal” already says which, and “the meeting room” is something else, so both
 * are passed over.
 */
const THE_MEETING =
  /(?<!\p{L})(?:the|that|this|our|my) (?:meeting|appointment)(?! (?:with|about|room|of|for)(?!\p{L}))(?!\p{L})/iu
const MEETING_IN_BANGLA = writtenSo('^(?:meeting|মিটিং)(?= ?(?:ta|er|e|টা|এর|ের|এ|ে)(?![\\p{L}\\p{M}]))')
