/*
 * Shows the message that can go out beside a missed call, with its text and a switch. Without a
 * call that failed to reach them and a phone that gives a link, `canWriteMissed` says no and
 * nothing is drawn.
 */
import { parseBdDateTime } from '../../../model/dates'
import { timeOfDay } from '../../core/own-clock'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { useLeads } from '../data/leads-data'
import { composeLeadMessage } from '../messages/compose-lead-message'
import { lastSent } from '../words/last-sent'
import type { FormProps } from './form-props'
import { canWriteMissed, missedPurpose, writesMissed } from './missed-message'

/** A message beside a call that nobody answered. */
export function WhatsAppToo({ lead, form, onChange }: FormProps) {
  const { journey, me } = useLeads()
  const sentAt = parseBdDateTime(lastSent(lead)?.at)
  if (!canWriteMissed(form, lead)) return null
  // Until the switch is touched, `sendsWhatsApp` is unset and this is on only if `lastSent` finds
  // nothing. A tap stores the opposite of what is shown, and from then on that choice wins.
  const isOn = writesMissed(form, lead)
  return (
    <section data-tour="log-wa" className="flex items-start gap-4 rounded-lg border border-line bg-card p-4">
      <div className="min-w-0 grow">
        <h3 className="font-medium text-sm">
          {sentAt ? `WhatsApp already sent at ${timeOfDay(sentAt)}. Send again?` : 'Send a WhatsApp too'}
        </h3>
        <p className="mt-1 line-clamp-4 whitespace-pre-line break-words text-compact text-muted">
          {composeLeadMessage(journey, lead, missedPurpose(lead), me).wa}
        </p>
      </div>
      <ToggleSwitch
        label="Send a WhatsApp too"
        on={isOn}
        onChange={() => onChange({ ...form, sendsWhatsApp: !isOn })}
      />
    </section>
  )
}
