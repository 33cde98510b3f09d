import { type Lead, triesMade } from '../../../model/leads/lead'
import { telLink } from '../../../model/phone'
import { lastSent } from '../words/last-sent'
import type { CallLogForm } from './call-log-form'

/** What is written to somebody who didn't answer: from the third call on, whether they are still interested. */
export const missedPurpose = (lead: Lead) => (triesMade(lead) + 1 >= 3 ? 'last' : 'missed')

export const canWriteMissed = ({ reached, outcome }: CallLogForm, { phone }: Lead) =>
  reached === 'no' && outcome !== 'wrong' && telLink(phone) !== ''

/** Nobody gets the same message twice for one call that was saved again. */
export const writesMissed = (form: CallLogForm, lead: Lead) =>
  canWriteMissed(form, lead) && (form.sendsWhatsApp ?? !lastSent(lead))
