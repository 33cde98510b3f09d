import { latinDigits } from '../../../../model/bangla-digits'
import type { ReadCall } from '../../../kernel/call'
import { ANY_TIME_OF_DAY, timeSaid } from '../../../kernel/time-of-day'
import { GOES_ON } from '../after-answer/follow-up'
import { isDone, isOpen, lastUses } from '../after-answer/how-it-stands'
import { toldRightBefore } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { dayAlone } from '../days/day-alone'
import { daysIn } from '../days/read-days'
import type { Said, Turn, Use } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { isNumberAlone } from './corrections'
import { hourText, movedBy, saysByHowMuch, thenText } from './moved-by'

/**
 * "Eta 3 tay nao", "ওটা সোমবারে নাও", "move it to 3pm": another hour puts right what was just arranged, as another day does where somebody was
 * written one. Work and leave are moved to their day.
 */
export function withMovedThen(call: ReadCall, turn: Turn): Turn {
  const { messages, skills } = turn
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const said = messages[place]
  if (said?.who !== 'person') return turn
  const text = comparable(said.text).trim()
  const ofLead = movedWithLead(call, turn, text)
  if (ofLead) return saying(ofLead)
  const later = laterOnCard(call, messages.slice(0, place), text)
  if (later) return saying(`make it ${later}`)
  const due = laterDue(call, messages, text)
  if (due) return saying(`move it to ${due}`)
  // "a meeting with Azad on Sunday" (booked), "4 tay koro"
  const isPlanned = lastUses(messages.slice(0, place)).some(
    use => isOpen(use, messages) || isDone(use, messages),
  )
  const { hour, at } = (TO_HOUR.exec(text) ?? (isPlanned ? AT_HOUR.exec(text) : undefined))?.groups ?? {}
  if (hour) return saying(`make it ${at ? 'at ' : ''}${latinDigits(hour)}`)
  const to = movedTo(text)
  if (!to) return turn
  const isDay = dayAlone(to, clockOf(call)) !== undefined
  const [use] = lastUses(messages.slice(0, place))
  // "tell Tanvir that it takes longer" (sent), "and move it to Monday": the work
  const isNextWish = use && isDone(use, messages) && GOES_ON.test(text)
  const isWritten = !isNextWish && skills.some(({ name, by }) => name === use?.skill && by === 'chat.send')
  if (CLOCK.test(to) || (isWritten && (isNumberAlone(to) || (isDay && namesDay(use)))))
    return saying(`make it ${to}`)
  return isDay ? saying(`move it to ${to}`) : turn

  function saying(text: string): Turn {
    return { ...turn, messages: messages.toSpliced(place, 1, { ...said, who: 'person', text }) }
  }
  function namesDay(use?: Use) {
    return Object.values(use?.values ?? {}).some(value => daysIn(String(value), clockOf(call)).length)
  }
}

/** "Book a meeting with Azad at 4pm" (asked for a yes), "make it an hour later" */
function laterOnCard(call: ReadCall, messages: Said[], text: string) {
  const [use] = lastUses(messages)
  if (!use || !isOpen(use, messages)) return undefined
  const values = Object.values(use.values).map(String)
  const clocks = values.flatMap(value => ANY_TIME_OF_DAY.exec(comparable(value))?.[0] ?? [])
  const days = values.flatMap(value => daysIn(comparable(value), clockOf(call)))
  const [hour, ...hours] = clocks
  const [day, ...others] = days
  if (hours.length || others.length) return undefined
  const time = hour && timeSaid(hour, '13:00')
  const then = movedBy(text, { day: day?.from, time })
  return then && (then.time && then.time !== time ? hourText(then.time) : thenText({ day: then.day }))
}

/** "When is the lease due?", "make it two days later": of the only item that was told */
function laterDue(call: ReadCall, messages: Said[], text: string) {
  const [due, ...others] = Array.from(toldRightBefore(messages).matchAll(ITEM_DUE), ([, day = '']) => day)
  const [day] = due && !others.length ? daysIn(due, clockOf(call)) : []
  const then = day && movedBy(text, { day: day.from })
  return then && thenText(then)
}
const ITEM_DUE = /· due (\w{3} \d{1,2} \w{3}(?: \d{4})?)/g

/** "When is the meeting with City Hospital?", "move it to Sunday 2pm"; "which meetings are there?", "move the City Hospital one to Sunday" */
function movedWithLead(call: ReadCall, { messages }: Turn, text: string) {
  const { one, to } = MOVED_ONE.exec(text)?.groups ?? {}
  const asked = messages.filter(({ who }) => who === 'person').at(-2)?.text ?? ''
  if (one && MEETING.test(asked)) return `move the ${one} meeting to ${to}`
  const told = toldRightBefore(messages)
  const [lead, ...others] = new Set(Array.from(told.matchAll(LEAD_TOLD), ([, name]) => name))
  if (!lead || others.length) return undefined
  const { meeting, at, due } = LEAD_DUE.exec(told)?.groups ?? {}
  const [planned] = daysIn(meeting ?? due ?? '', clockOf(call))
  const later = movedBy(text, { day: planned?.from, time: at })
  // a meeting that is over has no day later: they are asked when
  if (!later && saysByHowMuch(text) && HAS_MEETING.test(told)) return `move the meeting with ${lead}`
  const said = later
    ? thenText(later)
    : (movedTo(text) ?? MADE.exec(text)?.groups?.to ?? madeInBangla(call, text))
  // “qualified” is a stage, and no time
  const isThen =
    said && (CLOCK.test(said) || (meeting && HOUR.test(said)) || daysIn(said, clockOf(call)).length > 0)
  if (!isThen) return undefined
  const then = HOUR.test(said) ? `at ${said}` : said
  return HAS_MEETING.test(told)
    ? `move the meeting with ${lead} to ${then}`
    : `move the call to ${lead} to ${then}`
}

/** "রবিবার সকাল ১০টায় করে দাও", "robibar 3 tay koro": a day or an hour, and nothing else */
function madeInBangla(call: ReadCall, text: string) {
  const to = MADE_IN_BANGLA.exec(text)?.groups?.to ?? ''
  const day = to.replace(ANY_TIME_OF_DAY, ' ').trim()
  return to && (!day || dayAlone(day, clockOf(call))) ? to : undefined
}
/** "To be met on Sat 6 Feb at 11:00", "next due on Tue 9 Feb" */
const LEAD_DUE =
  /\b(?:to be met on (?<meeting>[^,]{5,20}?) at (?<at>\d\d:\d\d)|next due on (?<due>[^,.]{5,20}))/
/** "Can we make it Sunday at 11 instead?" */
const MADE =
  /^(?:(?:please|pls|ok|okay|no|actually|can we|can you|could we|could you|let[’']?s)[\s,]+)*(?:make|do|have|shift|push|put) (?:it|that|this) (?:on |for |to )?(?<to>[^,;?]{2,30}?)(?:[\s,]+(?:please|pls|instead))*[\s?.!]*$/iu
const HOUR = /^(?:1[0-2]|[1-9])$/
const MOVED_ONE =
  /^(?:(?:please|pls|ok|and|then)[\s,]+)*(?:move|shift|postpone|push|reschedule) the (?<one>[^,;?]{2,40}) one to (?<to>[^,;?]{1,30}?)[\s.!]*$/iu
const MEETING = writtenSo('(?<![\\p{L}\\p{M}])(?:meetings?|মিটিং)')
const LEAD_TOLD = /\[([^\]]+)\]\(leads:\d+\)(?= \(|:)/g
const HAS_MEETING = /\b(?:to be met on|Meeting booked)\b/

/** To what they move “it”, of a text that says nothing else */
export const movedTo = (text: string) => (MOVED.exec(text) ?? MOVED_IN_BANGLA.exec(text))?.groups?.to

const MOVED = writtenSo(
  '^(?:(?:please|pls|ok|okay|now|then|and|just|no|actually|sorry|can you)[\\s,]+)*(?:move|shift|put off|postpone|push|reschedule|change) (?:it|this|that) (?:back )?to (?<to>[^,;?]{1,30}?)(?:[\\s,]+(?:please|pls|instead))*[\\s.!]*$',
)
const IT =
  '^(?:(?:na|no|ok|tahole|accha|না|তাহলে|আচ্ছা)[\\s,]+)*(?:(?:[eo]i?|sh?e)ta|meeting ?ta|(?:[এও]ই?|সে)টা|মিটিংটা)(?: ?(?:ke|কে))? '
const MOVES =
  '(?:n(?:ao|aw|en|in|iyen)|(?:niy?e|sh?oriy?e|pich?h?iy?e|egiy?e) (?:ja|n|d|a)\\p{L}+|ন(?:াও|েন|িন|িয়েন)|(?:নিয়ে|সরিয়ে|পিছিয়ে|এগিয়ে) [যনদআ][\\p{L}\\p{M}]+)'
const MAKES =
  '(?:(?:kore )?d(?:ao|aw|en|in)|kor(?:o|en|un)|rakh(?:o|en|un)|(?:করে )?দ(?:াও|েন|িন)|কর(?:ো|েন|ুন)|রাখ(?:ো|েন|ুন))'
const MADE_IN_BANGLA = writtenSo(`(?:${IT}|^)(?<to>[^,;?]{2,40}?) (?:${MOVES}|${MAKES})[\\s.!।]*$`)
const TO_HOUR = writtenSo(
  `${IT}(?<hour>[\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})?) ?(?:(?<at>t[ae]y|ta ?te|টায়|টাতে)|ta|টা) (?:${MOVES}|${MAKES})[\\s.!।]*$`,
)
const AT_HOUR = writtenSo(
  `^(?:(?:na|না)[\\s,]+)?(?<hour>[\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})?) ?(?<at>t[ae]y|টায়) ${MAKES}[\\s.!।]*$`,
)
const MOVED_IN_BANGLA = writtenSo(`${IT}(?<to>[^,;?]{2,30}?)(?: ?(?:te|e|তে|এ)|(?<=র)ে)? ${MOVES}[\\s.!।]*$`)
const CLOCK = /^(?:at )?\d{1,2}(?:[:.]\d\d)? ?[ap]\.?m\.?$|^\d{1,2}:\d\d$/i
