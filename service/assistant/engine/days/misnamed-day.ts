/*
 * Compares the weekday typed in each single day of the request with the one its date falls on, and
 * returns a sentence about the first mismatch, or undefined. The wording depends on whether the
 * skill's use already holds a time value.
 */
import { shortDay, WEEKDAY_NAMES, weekdayOf } from '../../../../model/dates'
import type { Use } from '../engine'
import { tenseOf } from '../reading/read-values'
import { timesOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { clockOf } from './company-clock'
import { WEEKDAY, weekdayCalled } from './day-words'
import { daysIn } from './read-days'

/** "Tuesday the 13th", where that is a Wednesday: the date counts, and they hear so. */
export function misnamedDay({ call, turn, request }: Thinking, [use]: Use[]) {
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  if (!skill) return undefined
  const clock = clockOf(call, tenseOf(call, skill))
  const isTaken = timesOf(skill).some(([name]) => use?.values[name])
  for (const { at, end, text, isOneDay } of request.days) {
    const typed = request.text.slice(at, end)
    // Without a digit, as in a bare "Sunday", `name` stays empty and neither reading below takes
    // place.
    const [, name = ''] = (isOneDay && /[\d০-৯]/.test(typed) && A_WEEKDAY.exec(typed)) || []
    const [day] = name ? daysIn(text, clock) : []
    // Where the reading covers all days until a named one, `itself` holds that day.
    const date = day && (day.itself ?? day)
    const said = weekdayCalled(name)
    // what somebody reads may tell of a day that is over
    const [over] = name && !isTaken ? daysIn(text, { ...clock, tense: 'past' }) : []
    // A weekday that fits the past reading is no mismatch.
    if (over && weekdayOf(over.from) === said) continue
    if (date && date.from === date.to && weekdayOf(date.from) !== said)
      return `${shortDay(date.from, true)} isn’t a ${WEEKDAY_NAMES[said]}${isTaken ? ', so I go by the date.' : ': put that right before others read it.'}`
  }
  return undefined
}

const A_WEEKDAY = writtenSo(`(?<![\\p{L}\\p{M}])${WEEKDAY}(?![\\p{L}\\p{M}])`)
