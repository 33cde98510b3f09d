/*
 * Builds the Clock that days are read with from the date of a call and the calendar of its
 * company, passing the tense on as given, even when undefined.
 */
import { todayBd } from '../../../../model/dates'
import { isOpen } from '../../../../model/time/leave'
import type { ReadCall } from '../../../kernel/call'
import { companyCalendar } from '../../../time'
import type { Clock } from './named-days'

/** The company's own weeks and closed days. */
export function clockOf(call: ReadCall, tense?: Clock['tense']): Clock {
  // Fetched once, so each isOpen check of this clock uses the same calendar.
  const calendar = companyCalendar(call)
  return {
    today: todayBd(call.now),
    weekStart: calendar.weekStart,
    isOpen: day => isOpen(day, calendar),
    tense,
  }
}
