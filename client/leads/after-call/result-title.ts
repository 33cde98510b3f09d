/*
 * Picks the sentence shown for a saved call by going down the answers, where the first match wins.
 * Interest comes first, then asking again, then the outcomes that close a lead. A call nobody
 * answered is left for the end, where `nextTryOf` tells whether it was the last try.
 */
import type { Lead } from '../../../model/leads/lead'
import type { LeadJourney } from '../words/lead-journey'
import { whenToRemind } from '../words/when-to-remind'
import type { CallLogForm } from './call-log-form'
import { callBackAt } from './call-times'
import { nextTryOf } from './next-try'
import { asksAgain } from './reasons'

/** What is said once a call is saved. */
export function resultTitle(form: CallLogForm, lead: Lead, journey: LeadJourney, isSaveOnly: boolean) {
  const { outcome, next, meetingAt } = form
  const hasLink = journey.sales.company.bookingLink !== ''
  if (outcome === 'int') {
    if (next === 'booked') return `${journey.W} booked. ${whenToRemind(meetingAt)}`
    if (next === 'close') return 'Great call. Mark the sale when they pay.'
    if (next === 'demo' && isSaveOnly)
      return `Saved. ${hasLink ? 'Send the booking link' : 'Ask them for a time'} when you’re ready.`
    if (next === 'demo')
      return `Great call. Now ${hasLink ? 'send the booking link' : 'agree a time with them'}.`
    if (next === 'info' && isSaveOnly) return 'Saved. Send the details when you’re ready.'
  }
  // Has to stand before the check for 'not', of which this is a special case; below it, such a
  // lead would be called closed.
  if (asksAgain(form)) return 'Saved under Ask again later. They come back on the date you picked.'
  if (outcome === 'unq') return 'Marked unqualified. On to the next one.'
  if (outcome === 'not' || outcome === 'wrong') return 'Lead closed. On to the next one.'
  if (outcome === 'int' || outcome === 'cb') return 'Logged. Call back is set.'
  // A time picked by hand keeps the lead open even after the last try, so both have to hold.
  return nextTryOf(journey, lead).closes && !callBackAt(form)
    ? 'Lead closed. On to the next one.'
    : 'Logged. Next try is set.'
}
