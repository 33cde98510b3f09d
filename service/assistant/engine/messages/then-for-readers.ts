import { ANY_TIME_OF_DAY } from '../../../kernel/time-of-day'
import { isJustBefore } from '../after-answer/how-it-stands'
import { lastSkill } from '../after-answer/last-used'
import { toldRightBefore } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import type { Clock } from '../days/named-days'
import { daysIn } from '../days/read-days'
import { DAYS_POINTED_AT, daysLike, mayBeThose, onDays } from '../days/time-before'
import { timeHandled } from '../days/time-handled'
import type { Use } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { STATES } from './end-of-message'
import { writesToOthers } from './says-nothing'
import { withTopicAsked } from './topic-asked'

/**
 * "Tell Rubel the buyer comes Sunday at 10 and ask Shirin to clean up before that": she reads only hers, so it says before when. Where
 * nobody can tell, they are asked what it should say.
 */
export function withThenForReaders(thinking: Thinking, use: Use): Use {
  const { call, turn, request, last } = thinking
  const { what: typed, ...rest } = use.values
  const skill = turn.skills.find(({ name }) => name === use.skill)
  if (!skill || !writesToOthers(skill) || typeof typed !== 'string') return use
  const what = typed.replace(ENDS_BEFORE, '$& that')
  const clock = clockOf(call)
  const { 0: then, index, groups = {} } = THEN.exec(what) ?? { 0: '', index: 0 }
  const own = what.slice(0, index)
  const { day, away } = groups
  if (day && !timeIn(own, clock)) {
    const asked = timeIn(request.text.slice(0, request.text.lastIndexOf(then)), clock)
    const [named] = asked ? daysIn(asked, clock) : []
    const told = timeHandled(thinking)
    const handled = told && daysIn(told, clock).every(days => mayBeThose(day, days)) ? told : undefined
    const inEnglish = named && onDays(named.from, named.to)
    const whole = inEnglish
      ? daysLike(day, inEnglish) === inEnglish
        ? inEnglish
        : asked
      : handled && daysLike(day, handled)
    if (whole) return { ...use, values: { ...rest, what: own + whole + what.slice(index + then.length) } }
    // "when is Babul off?" told of several days
    const isTold = toldRightBefore(turn.messages) && last?.values.who !== rest.who
    // "tell Rubel his leave is approved and ask Nusrat to cover that day"
    const isFirst = turn.messages.filter(({ who }) => who === 'person').length === 1
    return (isTold || isFirst) && skill.takes.covers
      ? { ...use, values: { ...use.values, covers: 'unsaid' } }
      : use
  }
  const isOther =
    !UNLESS_SO.test(own) &&
    ((!away && STATES.test(own.replace(OF_READER, '').replace(HAVE_DONE, ''))) || TELLS_WHEN.test(own))
  if (!then || isOther || timeIn(own, clock)) return use
  const told = isJustBefore(turn, last) && writesToOthers(lastSkill(thinking) ?? skill) ? last : undefined
  const { before, later } = groups
  const handled = timeHandled(thinking)
  // "when is the next shipment?" looks from today on, and nothing is before that
  const isOpen = (before ?? later) && handled && daysIn(handled, clock).some(isFromNowOn(clock))
  const time =
    timeIn(request.text.slice(0, request.text.lastIndexOf(then)), clock) ??
    timeIn(String(told?.values.what ?? ''), clock) ??
    (isOpen ? undefined : handled)
  const named = time ? use : withTopicAsked(call, turn, use)
  // they read the last message themselves
  const isDated =
    named !== use && timeIn(String(named.values.topic ?? named.values.what), clock) !== undefined
  if (!time)
    return told?.values.who === rest.who || !(before || later || away) || isDated
      ? use
      : { ...use, values: rest }
  const whole = before
    ? `${before} ${time.replace(/^(?:on|at|in|by|for|from|around|before|after|until|till) /i, '')}`
    : later
      ? `${ofTime(time)} ${later}`
      : TOKHON.test(then)
        ? daysLike(then, time)
        : time
  return { ...use, values: { ...rest, what: own + whole + what.slice(index + then.length) } }
}

const isFromNowOn =
  ({ today }: Clock) =>
  ({ from, to }: { from: string; to: string }) =>
    from <= today && to > today

/** "Hand the plan to somebody before", but not "as before" or "like the day before" */
const ENDS_BEFORE =
  /^(?!(?:that )?(?:i|we|you|s?he|they|it)(?!\p{L}))(?!.*(?:\b(?:as|than|like|ever|never|day|week|month|year|time|been|did|done|said|told)) before)\p{L}.* before(?=[.!\s]*$)/isu
/** "Call them if they haven't paid by then" */
const UNLESS_SO = /(?<!\p{L})if [^,;.]*(?:n['’]?t|not)(?!\p{L})[^,;.]*$/iu
const TOKHON = writtenSo('^(?:tokhon|তখন)$')

/** "Sunday at 10", "robibar 10 tay"; nothing where several are named, or none that is still to come */
function timeIn(text: string, clock: Clock) {
  const days = daysIn(text, clock)
  const hours = Array.from(text.matchAll(HOURS), ({ 0: hour, index: at }) => ({ at, end: at + hour.length }))
  const [first, ...others] = [...days, ...hours].toSorted((one, other) => one.at - other.at)
  if (!first || days.some(({ from }) => from < clock.today)) return undefined
  let { end } = first
  for (const next of others) {
    if (!BESIDE.test(text.slice(end, next.at))) return undefined
    end = Math.max(end, next.end)
  }
  const [at = ''] = /(?:at|around) $/i.exec(text.slice(0, first.at)) ?? []
  return at + text.slice(first.at, end)
}
const HOURS = new RegExp(ANY_TIME_OF_DAY.source, 'giu')
const BESIDE = /^[\s,]*(?:(?:at|on|around) )?$/i

/** "10 tar age", "robibar er age", "১০টার আগে" */
const ofTime = (time: string) =>
  HOUR_IN_BANGLA.test(time)
    ? time.replace(HOUR_IN_BANGLA, '$1র').replace(/(?<=[a-z])র$/, 'r')
    : `${time}${/[\u0980-\u09ff]$/.test(time) ? '-এর' : ' er'}`
const HOUR_IN_BANGLA = writtenSo('(ta|টা)(?:y|r|য়|র)?$')

/** "Before that" and what it is reckoned from, but not “before that meeting” or “until then the line waits” */
const THEN = writtenSo(
  '(?<!\\p{L})(?:(?<away>(?<=(?<!\\p{L})(?:away|off|out|absent|free|busy|here|there|in|closed|on leave|at home) )then)|(?<before>before|after|by|until|till|since) (?:that|then|it)|(?<=(?:be|come|start|stay|meet|call|leads?|covers?|runs?|watch(?:es)?|looks? after)(?!\\p{L}).* )(?:then|at that time)',
  // of “audit er age”, it is the ending of what comes before
  '|(?<![\\d০-৯] ?)(?:tar|তার|(?<=(?:^|[,;.।] ?))(?:er|এর)) ?(?<later>(?:age|agh?ey|por|pore|আগে|পর|পরে)(?:i|ই)?(?![\\p{L}\\p{M}]))|tokhon|তখন)',
  '(?=[^\\p{L}\\p{N}]*$|[,;.।]|(?<=age[yi]*|pore?i?|আগেই?|পরে?ই?|tokhon|তখন) | (?:and|so|because|if|please)(?!\\p{L})|(?<=then) (?:too|as well|also)(?!\\p{L}))',
  `|(?<day>(?<![\\p{L}\\p{M}])${DAYS_POINTED_AT})`,
)
/** "She can go home after that": nothing that happens before */
const OF_READER = /^(?:(?:that|if|whether) )?(?:s?he|they|i|we|you) /i
/** "Have it ready by then" is an order. */
const HAVE_DONE = /^(?:to )?have (?:it|them|that|the|your|her|his|all)(?!\p{L})/iu
/** What it points at stands there already. */
const TELLS_WHEN = writtenSo(
  '[,;.।]|(?<!\\p{L})(?:when|if|once|and|then|jokhon|jodi|ar|যখন|যদি|আর)(?![\\p{L}\\p{M}])',
)
