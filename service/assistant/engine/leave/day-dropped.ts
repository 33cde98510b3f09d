import { addDays, daysBetween, periodText } from '../../../../model/dates'
import type { ReadCall } from '../../../kernel/call'
import { isDone, isOpen, lastUses } from '../after-answer/how-it-stands'
import { clockOf } from '../days/company-clock'
import { dayAlone } from '../days/day-alone'
import { onDays, timeOf } from '../days/time-before'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'

/** "I need Sunday and Monday off", "cancel the monday one, only sunday", "sombar lagbe na", "no, not monday": a day of that leave, and no meeting or task */
export function withDayDropped(call: ReadCall, text: string, { messages, skills }: Turn) {
  const { day, only, denies } = (DROPS.exec(text) ?? DROPS_IN_BANGLA.exec(text))?.groups ?? {}
  const [use, ...others] = lastUses(messages)
  const shown = skills.find(({ name }) => name === use?.skill)
  if (!day || !use || others.length || shown?.cancelledBy !== 'leave_withdraw') return text
  // of what waits for a yes, what isn't right is put right on its card
  if (denies && !isDone(use, messages)) return text
  const leave = timeOf(call, skills, use)
  if (denies && leave && THAT_DAY.test(day)) return `cancel my leave ${onDays(leave.from, leave.to)}`
  const clock = clockOf(call, 'coming')
  const named = dayAlone(day, clock)
  if (!named || !dayAlone(only ?? day, clock)) return text
  if (only && shown.takes.corrects) return `only ${only}`
  if (shown.takes.corrects && isOpen(use, messages)) return text
  // the Monday of that leave may not be the next one
  const { from = named.from } = leave ?? {}
  const weeks = named.isWeekday ? Math.ceil(daysBetween(named.from, from) / 7) : 0
  return `cancel my leave on ${periodText(addDays(named.from, 7 * Math.max(weeks, 0)))}`
}

const THAT_DAY = writtenSo(
  '^(?:th(?:at|is|[eo]se)|(?:oi|o|sh?e[hi]?|ei) ?din|(?:ওই|ঐ|সেই?|এই) ?দিন)(?: days?)?$',
)
const ONLY =
  '(?:[\\s,;.।–-]+(?:(?:and|but|i need|ar|আর)\\s+)*(?:only|just|keep|sh?udhu|শুধু) (?:(?:the|on) )*(?<only>[^,;?]{2,20}?)(?: (?:one|lagbe|chai|লাগবে|চাই))?)?[\\s.!।]*$'
const DROPS = writtenSo(
  "^(?:(?:no|ok|okay|actually|sorry|please|pls|can you)[\\s,]+)*(?:(?<denies>not)|cancel|drop|remove|skip|withdraw|take back|i (?:don['’]?t|do not|won['’]?t) need) (?:(?:the|my|on) )*(?<day>[^,;?]{2,20}?)(?:['’]s)?(?: (?:one|day|off))*",
  ONLY,
)
const DROPS_IN_BANGLA = writtenSo(
  '^(?:(?:na|ok|না)[\\s,]+)*(?<day>[^,;?]{2,20}?)(?: ?er| r|ের)? ?(?:ta|টা)? (?:(?:batil|cancel|bad|বাতিল|ক্যান্সেল|বাদ)(?: (?:kor|d|কর|দ)[\\p{L}\\p{M}]*)*|(?:lagbe|dorkar|লাগবে|দরকার) (?:na|nai|না|নাই|নেই)|(?<denies>na|noy|না|নয়))',
  ONLY,
)
