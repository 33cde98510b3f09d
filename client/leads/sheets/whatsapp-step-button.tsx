/*
 * Offers a WhatsApp link with the message for one purpose already written, calls `sent` when it is
 * pressed, and adds 'again' to the label once wasSent finds that purpose for the lead.
 */
import { MessageCircle } from 'lucide-react'
import type { Lead } from '../../../model/leads/lead'
import { whatsAppLink } from '../../../model/phone'
import { Button } from '../../ui/button'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { composeLeadMessage } from '../messages/compose-lead-message'
import { wasSent } from '../words/last-sent'

interface WhatsAppStepButtonProps {
  lead: Lead
  purpose: string
  label: string
}

/** The message that belongs to a step; not there without a number. */
export function WhatsAppStepButton({ lead, purpose, label }: WhatsAppStepButtonProps) {
  const { journey, me } = useLeads()
  const { sent } = useLeadActions()
  const link = whatsAppLink(lead.phone, composeLeadMessage(journey, lead, purpose, me).wa)
  // Comes after the hooks, which have to run on every render. As the button leaves by itself when
  // there is no link, a sheet can place it without testing the number.
  if (!link) return null
  return (
    <Button asChild variant="outline" className="h-10">
      <a href={link} target="_blank" rel="noreferrer" onClick={() => sent(lead, purpose, 'wa')}>
        <MessageCircle aria-hidden="true" />
        {wasSent(lead, purpose) ? `${label} again` : label}
      </a>
    </Button>
  )
}
