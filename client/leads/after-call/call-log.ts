/*
 * Turns the finished form into the record the service gets, adding the optional fields only where
 * the answers call for them.
 */
import type { LeadCallLog } from '../../../model/leads/call-log'
import type { Lead } from '../../../model/leads/lead'
import type { CallLogForm } from './call-log-form'
import { callBackAt, revisitAt, tomorrowAtTen } from './call-times'
import { asksAgain } from './reasons'
import { newAnswers } from './told-answers'

/** What the service is told of a call; the form has to be complete. */
export function callLog(form: CallLogForm, lead: Lead): Omit<LeadCallLog, 'noSend' | 'whatsapp'> {
  const { reached = 'no', outcome = 'na', next, note, startedAt, reason } = form
  // "info" has no time to pick and is always set to ten tomorrow. Other answers use the chosen
  // time, and an empty one leaves callBackAt out of the record.
  const at = next === 'info' && outcome === 'int' ? tomorrowAtTen() : callBackAt(form)
  return {
    ...{ reached, outcome, note, startedAt, profile: newAnswers(form, lead) },
    ...(outcome === 'int' && { next }),
    ...(at && { callBackAt: at }),
    ...((outcome === 'not' || outcome === 'unq') && { lost: reason }),
    ...(asksAgain(form) && { revisitAt: revisitAt(form) }),
  }
}
