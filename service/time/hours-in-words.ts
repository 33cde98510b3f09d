/*
 * Puts people's agreed hours into words, through a function that is prepared once per call and
 * then asked for each person.
 */
import { todayBd } from '../../model/dates'
import { remembered } from '../../model/remembered'
import { weekStartOf } from '../../model/time/pattern-arithmetic'
import { patternSummary } from '../../model/time/pattern-words'
import type { WorkPattern } from '../../model/time/work-pattern'
import type { ReadCall } from '../kernel/call'
import { everyone } from '../people'
import { companyCalendar, plannedPerson } from './calendar'

/** The days and hours that somebody works now, or will once they start; nothing for whoever has none to keep. */
export function hoursInWords(call: ReadCall) {
  const { plannedDay, weeklyOff } = companyCalendar(call)
  const { byId } = everyone(call)
  const today = todayBd(call.now)
  // Keeps the summary of each pattern, so people who share one don't have it worded again.
  const inWords = remembered((pattern: WorkPattern) => patternSummary(pattern, weekStartOf(weeklyOff)))
  return (personId: string) => {
    const person = byId.get(personId)
    if (!person) return ''
    // Somebody who starts later is planned on their first day, as today comes before their
    // employment.
    const { pattern } = plannedDay(plannedPerson(person), person.startDate > today ? person.startDate : today)
    return pattern && HOURS_AGREED.includes(pattern.arrangement) ? inWords(pattern) : ''
  }
}

/**
 * Any other arrangement gives an empty text.
 */
const HOURS_AGREED: WorkPattern['arrangement'][] = ['fixed', 'flex_day', 'weekly']
