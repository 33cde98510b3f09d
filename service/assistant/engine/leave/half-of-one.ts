import { addDays, daysBetween } from '../../../../model/dates'
import type { ReadCall } from '../../../kernel/call'
import type { Skill } from '../../../kernel/skill'
import { isOpen, lastUses } from '../after-answer/how-it-stands'
import { clockOf } from '../days/company-clock'
import { dayAlone } from '../days/day-alone'
import { onDays, timeOf } from '../days/time-before'
import type { Turn, Use } from '../engine'
import { writtenSo } from '../reading/written-so'

/** "I need Sunday and Monday off", "oh wait, monday only till lunch", "sombar half day": the other days stay whole, each asked for by itself. */
export function withHalfOfOne(call: ReadCall, turn: Turn): Turn {
  const { messages, skills } = turn
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const said = messages[place]
  const [use, ...others] = lastUses(messages.slice(0, place))
  if (said?.who !== 'person' || !use || others.length || !isOpen(use, messages)) return turn
  const text = halfOfOne(call, skills, said.text, use)
  return text ? { ...turn, messages: messages.with(place, { ...said, text }) } : turn
}

/** All that is then asked for; nothing where it is no day of that leave, or its only one. */
export function halfOfOne(call: ReadCall, skills: Skill[], text: string, use: Use) {
  const { day = '', morning, afternoon } = HALF_OF_ONE.exec(text)?.groups ?? {}
  const leave = day && use.skill === 'leave_request' ? timeOf(call, skills, use) : undefined
  const named = leave && dayAlone(day, clockOf(call, 'coming'))
  if (!named) return undefined
  // the Monday of that leave may not be the next one
  const weeks = named.isWeekday ? Math.max(Math.ceil(daysBetween(named.from, leave.from) / 7), 0) : 0
  const half = { from: addDays(named.from, 7 * weeks), to: addDays(named.to, 7 * weeks) }
  const isWithin = half.from === half.to && leave.from <= half.from && half.to <= leave.to
  if (!isWithin || leave.from === leave.to) return undefined
  const kind = use.values.kind ? `${use.values.kind} leave`.replace(/(?: leave)+$/i, ' leave') : 'leave'
  const whole = [
    { from: leave.from, to: addDays(half.from, -1) },
    { from: addDays(half.to, 1), to: leave.to },
  ].filter(({ from, to }) => from <= to)
  const part = morning ?? afternoon
  const then = weeks ? onDays(half.from, half.to) : `on ${day}`
  return [
    ...whole.map(({ from, to }) => `I need ${kind} ${onDays(from, to)}`),
    part ? `I need ${kind} ${then} ${part}` : `I need half a day of ${kind} ${then}`,
  ].join(' and ')
}

const HALF_OF_ONE = writtenSo(
  '^(?:(?:oh|no|wait|actually|sorry|ok(?:ay)?|but|and|on|na|ar|না|আর)[\\s,]+)*(?<day>(?:the )?[\\p{L}\\p{M}\\d]+(?: ?(?:tarikh|তারিখ))?)(?: (?:is|only|just|sh?udhu|শুধু))* ',
  '(?:(?<morning>(?:till?|until|to) (?:lunch|noon|midday)|(?:in )?(?:the )?(?:morning|first half)|dupur porjonto|দুপুর পর্যন্ত)|(?<afternoon>(?:from|after) (?:lunch|noon)|(?:in )?(?:the )?(?:afternoon|second half))|(?:a )?half(?: a)?[ -]?day|হাফ ?ডে)(?: only)?[\\s.!।]*$',
)
