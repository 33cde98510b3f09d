/*
 * Gives back a function that writes the message for a purpose, opens WhatsApp with it and notes it
 * as sent. The note is made on opening, as nothing here learns what happens in the chat.
 */
import { parseBdDateTime } from '../../../model/dates'
import type { Lead } from '../../../model/leads/lead'
import { whatsAppLink } from '../../../model/phone'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { composeLeadMessage } from '../messages/compose-lead-message'

/** Opens a chat with a lead, with the company's wording in it. */
export function useWhatsApp(lead: Lead) {
  const { journey, me } = useLeads()
  const { sent } = useLeadActions()
  return (purpose: string, at?: string) => {
    const { wa } = composeLeadMessage(journey, lead, purpose, me, { when: parseBdDateTime(at) })
    window.open(whatsAppLink(lead.phone, wa), '_blank', 'noopener')
    sent(lead, purpose, 'wa')
  }
}
