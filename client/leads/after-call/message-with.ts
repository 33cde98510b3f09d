import type { Lead } from '../../../model/leads/lead'
import { telLink } from '../../../model/phone'
import { wasSent } from '../words/last-sent'
import type { CallLogForm } from './call-log-form'
import { missedPurpose, writesMissed } from './missed-message'

/** The purpose of the message that opens as a call is saved; `noSend` says that one was left out. */
export function messageWith(
  form: CallLogForm,
  lead: Lead,
  sends: boolean,
): { purpose?: string; noSend: boolean } {
  if (form.outcome === 'int' && form.next === 'info') {
    const noSend = !sends || wasSent(lead, 'info')
    return { noSend, ...(!noSend && telLink(lead.phone) && { purpose: 'info' }) }
  }
  return { noSend: !sends, ...(writesMissed(form, lead) && { purpose: missedPurpose(lead) }) }
}
