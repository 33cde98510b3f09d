/*
 * Offers a phone call, a WhatsApp message or an email to a lead, with the text already written.
 * The picked purpose is the only state: each change of it composes the message again, and the
 * preview and both links are built from that one result. Opening a message goes through follow,
 * which records it with sent before the sheet closes, while the call link goes through dial. What
 * can be offered depends on the lead having a phone number or an email address.
 */
import { Mail, MessageCircle, Phone } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { parseBdDateTime } from '../../../model/dates'
import { firstName } from '../../../model/names'
import { telLink, whatsAppLink } from '../../../model/phone'
import { mailtoLink } from '../../core/links'
import { timeOfDay } from '../../core/own-clock'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { LeadChoiceChip } from '../kit/lead-choice-chip'
import { LeadDrawer } from '../kit/lead-drawer'
import { LeadPickLabel } from '../kit/lead-pick-label'
import { composeLeadMessage, suggestPurpose } from '../messages/compose-lead-message'
import { lastSent } from '../words/last-sent'
import { purposeLabel } from '../words/lead-journey'
import type { LeadSheetProps } from './sheet-props'

/**
 * The keys double as the type of way and as the value that sent records, so they can't be renamed
 * for display. Only the words on the right are shown.
 */
const WAYS = { wa: 'WhatsApp', mail: 'Email' }

interface ContactSheetProps extends LeadSheetProps {
  /**
   * Decides the title, the preview and which button stands out. Both ways of sending stay on offer
   * whichever is given.
   */
  way: keyof typeof WAYS
  /** offers to call first */
  call?: boolean | undefined
}

/** A call, or a message in the company's words. */
export function ContactSheet({ lead, way, call, open, onClose }: ContactSheetProps) {
  const { journey, me } = useLeads()
  const { dial, sent } = useLeadActions()
  const suggested = suggestPurpose(journey, lead)
  // The suggestion only sets the starting pick. If the lead or journey changes while the sheet is
  // open, the chips are reordered but the picked purpose stays.
  const [purpose, setPurpose] = useState(suggested)
  // The suggestion is moved to the front and filtered out of the rest, as the ids are React keys
  // and must not repeat. With purposes a, b, c and b suggested, the chips run b, a, c.
  const purposes = [suggested, ...journey.sales.purposes.map(({ id }) => id).filter(id => id !== suggested)]
  const { wa, subject, body } = composeLeadMessage(journey, lead, purpose, me)
  const fn = firstName(lead.name)
  const isMail = way === 'mail'
  // Without a link here the WhatsApp button goes too, and the email button takes the main style
  // even when way is 'wa'.
  const tel = telLink(lead.phone)
  const last = lastSent(lead)
  // The note about an earlier message needs both the record and a time that could be parsed, so an
  // unreadable time hides the note.
  const lastAt = parseBdDateTime(last?.at)

  // the link is followed first: it wouldn't open from a sheet that is gone
  const follow = (by: keyof typeof WAYS) => {
    // Recorded while the click is still being handled, with the purpose picked at that moment. It
    // notes that the link was opened, as nothing here can tell whether the message was sent.
    sent(lead, purpose, by)
    // A timer with no delay runs only after the click has been dealt with, and by then the browser
    // has acted on the link's href.
    setTimeout(() => {
      onClose()
      toast.success(`${WAYS[by]} opened: ${purposeLabel(journey, purpose)}.`)
    })
  }

  return (
    <LeadDrawer
      wide
      open={open}
      onClose={onClose}
      guard={false}
      kicker={[lead.name, lead.phone].filter(Boolean).join(' · ')}
      title={call ? `Call ${fn} now?` : isMail ? `Email ${fn}` : `Message ${fn}`}
      label={`Contact ${lead.name}`}
    >
      {call &&
        (tel ? (
          <Button asChild className="h-12 text-reading">
            <a
              href={tel}
              onClick={() => {
                dial(lead)
                onClose()
              }}
            >
              <Phone aria-hidden="true" />
              Call {fn} now
            </a>
          </Button>
        ) : (
          <p className="text-muted text-sm">No phone number on this lead.</p>
        ))}
      <div>
        <LeadPickLabel>
          {call ? 'Or send a message. Suggested first.' : 'Message for. Suggested first.'}
        </LeadPickLabel>
        <div className="flex flex-wrap gap-2">
          {purposes.map(id => (
            <LeadChoiceChip key={id} on={id === purpose} onClick={() => setPurpose(id)}>
              {purposeLabel(journey, id)}
            </LeadChoiceChip>
          ))}
        </div>
      </div>
      <div className="whitespace-pre-wrap break-words rounded-lg bg-surface px-4 py-3 text-sm">
        {isMail ? (
          <>
            <strong className="font-semibold">{subject}</strong>
            {`\n\n${body}`}
          </>
        ) : (
          wa
        )}
      </div>
      {last && lastAt && (
        <p className="text-compact text-muted">
          Already sent today: {purposeLabel(journey, last.p)} ({last.k === 'mail' ? 'email' : 'WhatsApp'}) at{' '}
          {timeOfDay(lastAt)}
        </p>
      )}
      <DialogFooter>
        {lead.email ? (
          <Button asChild variant={isMail || !tel ? 'default' : 'outline'} className="h-10">
            <a href={mailtoLink(lead.email, { subject, body })} onClick={() => follow('mail')}>
              <Mail aria-hidden="true" />
              Email
            </a>
          </Button>
        ) : (
          <span className="self-center text-compact text-muted">No email on this lead</span>
        )}
        {tel && (
          <Button asChild variant={isMail ? 'outline' : 'default'} className="h-10">
            <a
              href={whatsAppLink(lead.phone, wa)}
              target="_blank"
              rel="noreferrer"
              onClick={() => follow('wa')}
            >
              <MessageCircle aria-hidden="true" />
              WhatsApp
            </a>
          </Button>
        )}
      </DialogFooter>
    </LeadDrawer>
  )
}
