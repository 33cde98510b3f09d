/*
 * Works out the save button: `missingIn` names the first thing still to be answered, and
 * `saveLabel` says what saving will do. The label counts on nothing being missing, as it reads
 * `meetingAt` and `revisitDay` without checking that they are set.
 */
import { dayLabel, parseIsoDate } from '../../../model/dates'
import type { Lead } from '../../../model/leads/lead'
import type { LeadJourney } from '../words/lead-journey'
import { timeInline, timeText } from '../words/where-it-stands'
import { type CallLogForm, callsBack } from './call-log-form'
import { callBackAt, REVISIT_PICKS, revisitAt } from './call-times'
import { nextTryOf } from './next-try'
import { asksAgain } from './reasons'
import { unanswered } from './told-answers'

/** What is still missing before a call can be saved; else nothing. */
export function missingIn(form: CallLogForm, lead: Lead, journey: LeadJourney) {
  const { reached, outcome, next, meetingAt, reason, editing } = form
  if (!reached || !outcome) return 'Choose an answer above'
  if (outcome === 'int' && !next) return 'Choose what’s next'
  if (next === 'booked' && !meetingAt) return `Pick the ${journey.w} time above`
  if ((outcome === 'not' || outcome === 'unq') && !reason) return 'Pick a reason above'
  if (asksAgain(form) && !revisitAt(form)) return 'Pick a date above'
  // An answer that is open for change holds up the save even when everything is filled in, since
  // the form can still carry the old one.
  if (editing) return 'Choose an answer above'
  // a time that was begun before interest has no place to be picked any more
  const isPickingTime = callsBack(form) || (reached === 'no' && form.when === 'pick')
  if (isPickingTime && !callBackAt(form)) return 'Pick a time above'
  // Only the first open question is named. With none left, `question` is undefined and so is the
  // result, which lets the save through.
  const [question] = unanswered(form, lead, journey)
  return question && `Add “${question.q}” to save`
}

/** Says on the button exactly what saving does. */
export function saveLabel(form: CallLogForm, lead: Lead, journey: LeadJourney) {
  const { outcome, next, meetingAt, revisit, revisitDay } = form
  const { w, sales } = journey
  const at = timeInline(callBackAt(form))
  // Stands before the switch because 'cb' has no case there and would fall through to the words
  // for a next try.
  if (callsBack(form)) return `Save and call back ${at}`
  switch (outcome) {
    case 'int':
      if (next === 'booked') return `Save: ${w} ${timeText(meetingAt)}`
      if (next === 'info') return 'Save and send details'
      if (next === 'close') return 'Save and close the sale next'
      return sales.company.bookingLink ? 'Save and send booking link' : 'Save and ask for a time'
    case 'unq':
      return 'Save and close as unqualified'
    case 'not':
      if (!asksAgain(form)) return 'Save and close the lead'
      return `Save and ask again ${
        revisit === 'pick'
          ? `on ${dayLabel(parseIsoDate(revisitDay))}`
          : REVISIT_PICKS[revisit].label.toLowerCase()
      }`
    case 'wrong':
      return 'Save and close the lead'
    default:
      // A time picked by hand wins over the last try: the lead is then called again and not
      // closed.
      if (at) return `Save: next try ${at}`
      return nextTryOf(journey, lead).closes ? 'Save and close the lead' : 'Save: next try is automatic'
  }
}
