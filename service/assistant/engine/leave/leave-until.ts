/*
 * Turns a short correction of the leave just shown into “no, until” and a full date. The new last
 * day comes either from the day they say they are back or from a bare date or weekday after
 * “until”. Both are worked out from the period of that leave, and the text stays as it is unless
 * exactly one use came last and its skill takes corrections.
 */
import { latinDigits } from '../../../../model/bangla-digits'
import { addDays, daysBetween, periodText } from '../../../../model/dates'
import type { Period } from '../../../../model/periods'
import type { ReadCall } from '../../../kernel/call'
import { lastUses } from '../after-answer/how-it-stands'
import { clockOf } from '../days/company-clock'
import { dayAlone } from '../days/day-alone'
import { timeOf } from '../days/time-before'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'
import { dayTheyCome } from './comes-then'

/** "Casual leave 20 to 22 jan", "sorry only till 21", "২১ পর্যন্ত", "until Thursday": that day of the leave, and not the next one from today */
export function withLeaveUntil(call: ReadCall, text: string, { messages, skills }: Turn) {
  const said = (UNTIL.exec(text) ?? UNTIL_IN_BANGLA.exec(text))?.groups?.day
  const back = dayTheyCome(call, text)
  const [use, ...others] = lastUses(messages)
  const shown = skills.find(({ name }) => name === use?.skill)
  if (others.length || shown?.cancelledBy !== 'leave_withdraw' || !shown.takes.corrects) return text
  const leave = timeOf(call, skills, use)
  // Whoever is back on Saturday is away until Friday, hence one day less.
  if (back && leave && endsWith(call, leave, back)) return `no, until ${periodText(addDays(back, -1))}`
  if (!said) return text
  const [, number] = DAY_NUMBER.exec(latinDigits(said)) ?? []
  const named = dayAlone(said, clockOf(call, 'coming'))
  if (!leave || !(number || named?.isWeekday)) return text
  // A number is compared with the day of the month; a weekday fits any date that is whole weeks
  // away from the one named.
  const isMeant = (day: string) =>
    number ? Number(day.slice(8)) === Number(number) : named && daysBetween(named.from, day) % 7 === 0
  // Counting starts at the first day of the leave, not today: for leave from 20 January, “till 21”
  // gives 21 January. If no date within 31 days fits, such as the 31st for leave from 5 February
  // 2027, the text is kept.
  const last = Array.from({ length: 31 }, (_, more) => addDays(leave.from, more)).find(isMeant)
  return last ? `no, until ${periodText(last)}` : text
}

/** "Leave from Wednesday to Friday", "I'll come on Friday"; "I can't come tomorrow", "I'll be back on Saturday" covers all between */
function endsWith(call: ReadCall, { from, to }: Period, back: string) {
  const { isOpen } = clockOf(call)
  const between = Array.from({ length: MOST_BETWEEN }, (_, more) => addDays(to, more + 1))
  // Back within the leave shortens it: Wednesday to Friday with “come on Friday” ends on Thursday.
  // Back later lengthens it only if an open day lies between; over closed days alone there is
  // nothing to add. Back on the first day or before changes nothing.
  return back > from && (back <= to || between.some(day => day < back && isOpen(day)))
}
/**
 * Limits how far after the leave an open day is looked for, not how late somebody may come back.
 */
const MOST_BETWEEN = 14

const SLIP = '^(?:(?:no|ok|okay|oops|actually|sorry|sry|wait|i mean|na|না|সরি)[\\s,.]+)*'
const UNTIL = writtenSo(
  `${SLIP}(?:(?:only|just|sh?udhu|শুধু) )?(?:until|till?|upto|up to) (?:the )?(?<day>[^,;?]{1,20}?)(?: only)?[\\s.!]*$`,
)
const UNTIL_IN_BANGLA = writtenSo(
  `${SLIP}(?:(?:sh?udhu|শুধু) )?(?<day>[^,;?]{1,20}?) (?:porjonto|porzonto|পর্যন্ত)[\\s.!।]*$`,
)
/**
 * Knows Latin digits only, so “২১” has to go through latinDigits first.
 */
const DAY_NUMBER = /^(\d{1,2})(?:st|nd|rd|th)?(?: ?(?:tarikh|তারিখ))?$/i
