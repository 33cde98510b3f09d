/*
 * Offers small links as alternatives to the lead's current step: asking for a booking, logging or
 * rescheduling a meeting, or jumping to one of the company's own steps. The step id, the phone
 * number and the journey's custom steps decide which links appear. Meeting links only open a
 * sheet, a custom step moves the lead at once, and the booking link opens WhatsApp while its click
 * records the message as sent.
 */
import type { LeadStep } from '../../../../model/leads/journey'
import type { Lead } from '../../../../model/leads/lead'
import { telLink, whatsAppLink } from '../../../../model/phone'
import { LinkButton } from '../../../ui/form/link-button'
import { useLeads } from '../../data/leads-data'
import { useLeadActions } from '../../data/use-lead-actions'
import { composeLeadMessage } from '../../messages/compose-lead-message'
import { useSheets } from '../../sheets/use-sheets'
import { wasSent } from '../../words/last-sent'

/** What can be done in place of the next step. */
export function OtherSteps({ lead, step }: { lead: Lead; step: LeadStep }) {
  const { journey } = useLeads()
  const { moveStep } = useLeadActions()
  const { open } = useSheets()
  // Only custom steps placed directly behind the current step are offered, so one whose `after`
  // names a different step stays out.
  const after = journey.shape.steps.filter(own => own.custom && own.after === step.id)
  const isMeeting = step.id === 'demo' || step.id === 'logdemo'
  // An empty result from `telLink` means there is no number to write to, so the booking link is
  // left out.
  const canBook = step.id === 'book' && telLink(lead.phone) !== ''
  // Leaving early keeps an empty paragraph, with its spacing, off the page.
  if (!isMeeting && !canBook && !after.length) return null
  return (
    <p className="flex flex-wrap gap-x-5 gap-y-3 text-sm">
      {canBook && <BookingLink lead={lead} />}
      {step.id === 'demo' && (
        <LinkButton onClick={() => open({ k: 'fwd', id: lead.id, v: 'log' })}>Log what happened</LinkButton>
      )}
      {isMeeting && (
        <LinkButton onClick={() => open({ k: 'fwd', id: lead.id, v: 'demo' })}>Change the time</LinkButton>
      )}
      {after.map(({ id, t }) => (
        <LinkButton key={id} onClick={() => void moveStep(lead, id)}>
          Move to: {t}
        </LinkButton>
      ))}
    </p>
  )
}

function BookingLink({ lead }: { lead: Lead }) {
  const { journey, me } = useLeads()
  const { sent } = useLeadActions()
  const hasAsked = wasSent(lead, 'book')
  // Both wordings are picked as a pair, then `hasAsked` chooses between them. With a booking link
  // and an earlier 'book' message, the text is "Send the booking link again".
  const [first, again] = journey.sales.company.bookingLink
    ? ['Send the booking link', 'Send the booking link again']
    : ['Ask them for a time on WhatsApp', 'Ask for a time again']
  return (
    <a
      href={whatsAppLink(lead.phone, composeLeadMessage(journey, lead, 'book', me).wa)}
      target="_blank"
      rel="noreferrer"
      onClick={() => sent(lead, 'book', 'wa')}
      className="font-medium text-violet-ink underline-offset-4 hover:underline"
    >
      {hasAsked ? again : first}
    </a>
  )
}
