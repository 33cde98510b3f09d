import { bdMoment, monthEnd, monthStart, periodText } from '../../../../model/dates'
import { plural, upperFirst } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import type { Skill } from '../../../kernel/skill'
import { ANY_TIME_OF_DAY, timeSaid } from '../../../kernel/time-of-day'
import { lastUses, usesIn } from '../after-answer/how-it-stands'
import { answerBefore } from '../after-answer/just-told'
import { justLookedUp } from '../after-answer/last-used'
import { lastAnswer, linesPicked } from '../after-answer/points-told'
import { changes } from '../changes'
import { clockOf } from '../days/company-clock'
import { daysIn, type NamedDays } from '../days/read-days'
import { DONE, type Piece, type Turn } from '../engine'
import { writesToOthers } from '../messages/says-nothing'
import { whomUnsaid } from '../messages/thing-unsaid'
import { placesNamed } from '../names/item-named'
import { isHeard, tellingWords } from '../names/meant-by-name'
import { peopleNamed } from '../names/people-named'
import { comparable, wordsOf } from '../reading/read-words'
import { slotsOf, toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking, UsesFor } from '../thinking'
import { type Before, dayBefore, howLongBefore, isInHours, isInMinutes, lengthOf } from './how-long-before'
import { isOfMeeting, isOnlyMeeting, leadTold, meetingsTold } from './meeting-told'
import {
  isPoint,
  linesMeant,
  listBefore,
  plain,
  questionBefore,
  titleBefore,
  withDaysFixed,
} from './title-as-told'

/**
 * "When does the fire licence end?", "remind me 2 weeks before that", "… before the second one": a work item of that day, called by
 * what was told, as whoever reads it later heard nothing of it.
 */
export function remindedBefore({ call, turn, asked }: Thinking): Piece | undefined {
  const before = howLongBefore(asked.text)
  const written = before && (!before.what || isOnlyMeeting(before.what)) && hourWritten(call, turn)
  if (written)
    return itemBefore(call, turn, {
      before: { ...before, title: before.title ?? written.what },
      ...{ lines: [written.line], question: '' },
    })
  const due = before && !before.what && !before.isAfter && workJustAdded(call, turn)
  if (due)
    return itemBefore(call, turn, {
      before: { ...before, title: before.title ?? `${due.item}, due ${due.day}` },
      ...{ lines: [due.day], question: '' },
    })
  const [place] = placesNamed(before?.what ?? '')
  const list = listBefore(turn) ?? ''
  // "the first one's probation" is what that list tells of
  const isOnlyPlace = place && namesAll(before?.what.replace(place.said, '') ?? '', list.split('\n- ')[0])
  // "the last one", "remind me a week before"
  const [picked, ...others] = linesPicked(turn.messages)
  const told = isOnlyPlace ? list : picked && !others.length ? `- ${picked}` : answerBefore(turn)
  // "When do I meet Azad?", "remind me an hour before the meeting"
  const isMeetingTold =
    isOnlyMeeting(before?.what ?? '') &&
    (isOfMeeting(questionBefore(turn)) || meetingsTold(told?.split('\n') ?? []).length === 1)
  // "before Anika’s", "before the fire licence": by its line on the list
  const isNamed = before?.what && !isOnlyPlace && !isMeetingTold
  const [named, ...more] =
    (isNamed && answerBefore(turn)?.split('\n').filter(lineOf(call, before.what))) || []
  if (before && named && !more.length && daysIn(plain(named), clockOf(call)).length)
    return itemBefore(call, turn, { before, lines: [named], question: questionBefore(turn) })
  if (!before || !told || (before.what && !isOnlyPlace && !isMeetingTold)) return undefined
  const lines = isOnlyPlace ? linesMeant(told, place.at) : told.split('\n')
  return itemBefore(call, turn, { before, lines, question: questionBefore(turn) })
}

/** "Tell Nusrat and Rubel meeting at 4 in my office", "and remind me 10 min before": what they were just written, and when that is */
function hourWritten(call: ReadCall, { messages, skills }: Turn) {
  const uses = lastUses(messages)
  const [what = '', ...others] = new Set(uses.map(({ values }) => String(values.what ?? '')))
  const isMessage = uses.every(use => skills.some(one => one.name === use.skill && writesToOthers(one)))
  const [said = ''] = ANY_TIME_OF_DAY.exec(what) ?? []
  const hour = timeSaid(said, AT_WORK)
  const clock = clockOf(call)
  const [day, ...more] = daysIn(what, clock)
  if (!isMessage || others.length || !hour || more.length) return undefined
  const on = day ? (day.day ?? (day.from === day.to ? day.to : '')) : clock.today
  return on
    ? {
        what: upperFirst(withDaysFixed(what, clock, true)),
        line: `${periodText(on)}, ${hour}`,
      }
    : undefined
}
/** Nobody meets at 4 in the morning. */
const AT_WORK = '13:30'

/** "Add a task to service the boiler by the 14th" (done), "remind me a day before" */
function workJustAdded(call: ReadCall, { messages }: Turn) {
  const { said, isJustNow } = lastAnswer(messages)
  const [item, , due = ''] = (said?.who === 'skill' && said.details?.split('\n')) || []
  const [on] = daysIn(due, clockOf(call))
  return isJustNow && item && on && said?.text.startsWith(`${DONE}Add “${item}”`)
    ? { item, day: periodText(on.to) }
    : undefined
}

/** "Remind me a week before Anika's probation ends": first when that is. */
export async function askedBefore(thinking: Thinking, usesFor: UsesFor): Promise<Piece | undefined> {
  const { call, turn } = thinking
  const before = howLongBefore(thinking.asked.text)
  if (!before?.what) return undefined
  const [day, ...others] = daysIn(before.what, clockOf(call))
  // "before Sunday" is by then
  if (day && before.isLoose) return undefined
  if (day && !others.length && day.from === day.to && before.title && isAll(before.what, day))
    return itemBefore(call, turn, { before, lines: [periodText(day.from)], question: '' })
  const lead = isOnlyMeeting(before.what) && leadTold(turn)
  const standing = lead && turn.skills.find(({ name }) => name === 'lead_standing')
  if (standing) return { use: toUse(standing, { lead, about: 'meeting' }) }
  // "whose probation ends this month?", "remind me a week before Anika's": asked of her as that was
  const whose = onlyNamed(call, before.what)
  const ofHer = whose && sameOf(thinking, whose)
  const [use, ...more] = ofHer ? [ofHer] : (await usesFor(thinking.asIf(whenIs(before)))).uses
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  return use && skill && !more.length && !changes(call, skill) ? { use } : { text: BEFORE_WHAT }
}

/** "Anika's", "the fire licence": whatever their line on the list is called by */
function lineOf(call: ReadCall, what: string) {
  const name = onlyNamed(call, what) ?? what
  return (line: string) => isPoint(line) && namesAll(name, line)
}

function onlyNamed(call: ReadCall, what: string) {
  const [only, ...others] = peopleNamed(call, what.replace(OF_THEIRS, '')).people
  return only && !others.length && tellingWords(what.replace(OF_THEIRS, '')).length === 1
    ? only.name
    : undefined
}

function sameOf(thinking: Thinking, who: string) {
  const last = justLookedUp(thinking)
  const ofOne = thinking.turn.skills.find(({ name }) => name === last?.skill.ofOne)
  const [whose] = last ? slotsOf(last.skill).filter(([, { kind }]) => kind === 'person') : []
  if (ofOne) return toUse(ofOne, { who })
  return last && whose && toUse(last.skill, { ...last.values, [whose[0]]: who })
}

const OF_THEIRS = writtenSo("(?:['’]s| ?(?:er|r|এর|ের|র)(?: ?(?:ta|টা)(?:r|র| er)?)?)$")

const isAll = (text: string, { at, end }: { at: number; end: number }) =>
  !`${text.slice(0, at)}${text.slice(end)}`.trim()

/** What was asked in its place, while the day is still looked up */
export function stillToRemind({ messages }: Turn) {
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const before = howLongBefore(messages[place]?.text ?? '')
  return before?.what ? whenIs(before) : undefined
}

const whenIs = ({ what, isEnd, isJoining }: Before) =>
  isEnd ? `when does ${what} end` : isJoining ? `when does ${what} start` : `when is ${what}`

/** Once it's known when that is; only what names it all tells its day. */
export function remindedOnceTold(call: ReadCall, turn: Turn): Piece | undefined {
  const { messages } = turn
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const before = howLongBefore(messages[place]?.text ?? '')
  const what = before?.what
  const uses = usesIn(messages.slice(place))
  const [only, ...others] = uses.map(({ skill }) => turn.skills.find(({ name }) => name === skill))
  const told = messages.at(-1)?.text ?? ''
  if (!what || !only || others.length || changes(call, only)) return undefined
  const [heading] = told.split('\n- ')
  const name = onlyNamed(call, what) ?? what
  const lines = told.split('\n').filter(line => namesAll(name, `${heading} ${line}`))
  return itemBefore(call, turn, { before, lines, question: what }) ?? { text: BEFORE_WHAT }
}

function namesAll(what: string, told = '') {
  const own = wordsOf(comparable(plain(told)))
  return tellingWords(what.replace(/^['’]s(?= |$)/, '').replace(NEXT, '')).every(word =>
    own.some(one => isHeard(word, one)),
  )
}

function itemBefore(
  call: ReadCall,
  { skills }: Turn,
  { before, lines: told, question }: { before: Before; lines: string[]; question: string },
): Piece | undefined {
  const adds = skills.find(({ name }) => name === 'item_add')
  const clock = clockOf(call)
  if (!adds) return undefined
  const [meeting, ...others] = isOfMeeting(before.what || question) ? meetingsTold(told) : []
  if (meeting?.isOff && !others.length) return { text: `I added nothing: that meeting was cancelled.` }
  // "Nothing is planned for you in the next 7 days" has no day to be reminded of
  const lines = (meeting ? [meeting, ...others].map(({ line }) => line) : told).filter(
    line => !/^(?:no|nobody|none|nothing)\b/i.test(line),
  )
  // a licence may run out weeks before its renewal is due
  const ends = before.isEnd ? lines.filter(line => TELLS_END.test(line)) : []
  const datesIn = (lines: string[]) =>
    lines
      .flatMap(line => (isPoint(line) ? line : line.split(NEXT_SENTENCE)))
      .flatMap(typed => {
        const line = plain(typed).replace(/^- /, '')
        return daysIn(line, clock).flatMap(days => {
          const day = dayMeant(days, before)
          return day
            ? {
                line: withYear(line, days),
                isAnswer:
                  !isPoint(typed) &&
                  typed.includes(`**${line.slice(days.at, days.end).replace(/^(?:by|on) /i, '')}**`),
                day,
                hour: HOUR.exec(line)?.[0],
                isLatest: BY_THEN.test(line.slice(0, days.at)) || /^by /i.test(line.slice(days.at)),
              }
            : []
        })
      })
  const isAhead = ({ day, hour }: { day: string; hour?: string | undefined }) =>
    day > clock.today ||
    (day === clock.today && isInHours(before) && !(hour && momentOf(day, hour) <= call.now))
  // "in the next 7 days" above a list is no day of its own
  const points = datesIn(lines.filter(line => isPoint(line) || NAMED_FIRST.test(line))).filter(isAhead)
  const all = datesIn(ends.length ? ends : lines)
  const ahead = points.length && !ends.length ? points : all.filter(isAhead)
  // the meeting that was called, and not by when the law wants another one
  const called = isOfMeeting(before.what || question) ? ahead.filter(({ isLatest }) => !isLatest) : []
  // "to be paid by **Mon 8 Feb**: … Compliance has it on Sun 7 Feb"
  const answer = ahead.filter(({ isAnswer }) => isAnswer)
  const dated = answer.length ? answer : called.length ? called : ahead
  const [first] = dated
  if (!first) {
    const [over] = meeting && !others.length ? all : []
    return over && { text: `I added nothing: “${over.line}” is over.` }
  }
  // what the next one is, the first line says
  if (!NEXT.test(before.what) && !ASKS_FOR_NEXT.test(question) && dated.some(({ day }) => day !== first.day))
    return { text: WHICH_DAY }
  const reckoned = dayBefore(first.day, before)
  const day = before.isLoose && reckoned < clock.today ? clock.today : reckoned
  // with whom they meet says all
  const named = titleBefore(first.line, isOfMeeting(question) ? '' : withDaysFixed(question, clock, false))
  if (day < clock.today)
    return {
      text: `I added nothing: for “${named}” that would have been ${periodText(day)}, which has passed. Tell me another day, such as “remind me tomorrow to …”.`,
    }
  const title = before.title ? withNameTold(before.title, lines, clock) : named
  const who = before.who ? (peopleNamed(call, before.who).people[0]?.name ?? before.who) : 'me'
  if (!isInHours(before)) return adding(adds, before.hour ? `${title}, ${before.hour}` : title, day, who)
  const long = `${plural(before.count, isInMinutes(before) ? 'minute' : 'hour')} before`
  if (!first.hour) return adding(adds, `${long}: ${title}`, day, who)
  const at = new Date(momentOf(first.day, first.hour).getTime() - lengthOf(before))
  const [on = '', hour = ''] = bdMoment(at).split('T')
  if (at <= call.now)
    return {
      text: `I added nothing: ${long} “${named}” was at ${hour.slice(0, 5)}, which has passed.`,
    }
  return adding(adds, `${hour.slice(0, 5)}, ${long}: ${title}`, on, who)
}

/** "Whose probation ends?", "remind me a week before to do her review": whoever has the day there */
function withNameTold(title: string, lines: string[], clock: ReturnType<typeof clockOf>) {
  const namesOf = (some: string[]) =>
    some.flatMap(line => Array.from(line.matchAll(PERSON), ([, name = '']) => name))
  const named = namesOf(lines.filter(line => daysIn(plain(line), clock).length))
  // "[Shafiqul Islam], on leave …", and then his days
  const [only, ...others] = new Set(named.length ? named : namesOf(lines))
  if (!only || others.length) return title
  return (
    whomUnsaid(title)?.withThing(only) ?? title.replace(WITH_THEM, `$1${only}`).replace(THEIR, `${only}'s`)
  )
}
const WITH_THEM = /(?<!\p{L})((?:from|with|to|for|about) )(?:him|her)(?=[^\p{L}]*$)/iu
const PERSON = /\[([^\]]+)\]\(people:\d+\)/g
const THEIR = /(?<!\p{L})(?:his|her)(?= (?!(?:on|by|at|to|for|about|and|if|that|the|a)(?!\p{L}))\p{L})/iu

const adding = ({ name }: Skill, title: string, day: string, who: string): Piece => ({
  use: { id: name, skill: name, values: { title, day: periodText(day), who } },
})

const momentOf = (day: string, hour: string) => new Date(`${day}T${hour.padStart(5, '0')}:00+06:00`)
/** Only the sentence with the day says what is then, and others may tell what somebody earns. */
const NEXT_SENTENCE = /(?<!\b(?:Md|Mst|Mrs?|Dr))\. (?=[\p{Lu}[*])/u
/** "**43rd board meeting**: Sat 13 Feb 2027" */
const NAMED_FIRST = /^\*\*[^*]+\*\*: /
const BY_THEN = /(?<!\p{L})by $/iu
const HOUR = /(?<![\d:])\d{1,2}:\d\d(?!\d)/

const TELLS_END = /\b(?:until|ends|expires)\b/i
/** "The next holiday" */
const NEXT = /^(?:the |our |my )?(?:next|coming) /i

const ASKS_FOR_NEXT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:next|porer|porob[ao]rti|পরের|পরবর্তী)(?! (?:\\d|few|two|three|week|month|year|sh?oph?taho?|mash?|bochh?or|সপ্তাহ|মাস|বছর))(?![\\p{L}\\p{M}])',
)

/** Leave begins on its first day; "valid until 20 Jan" began before, and a month or “Q3” is no day. */
function dayMeant({ from, to, day }: NamedDays, { isEnd }: Before) {
  const isMonth = from === monthStart(from) && to === monthEnd(to)
  return day ?? (from === to || (isEnd && !isMonth) ? to : isMonth ? '' : from)
}

/** Without its year, a day is taken for the one on which the item is due. */
const withYear = (line: string, { at, end, to }: NamedDays) =>
  /\d{4}$/.test(line.slice(at, end)) ? line : `${line.slice(0, end)} ${to.slice(0, 4)}${line.slice(end)}`

export const BEFORE_WHAT =
  'I added nothing, as I can’t tell before which day. Tell me the day and what it is about, such as “remind me on 6 January to renew the licence”.'
const WHICH_DAY =
  'I added nothing, as I told you of several days. Tell me the day and what it is about, such as “remind me on 6 January to renew the licence”.'
