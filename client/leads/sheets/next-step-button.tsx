/*
 * Turns the step that stepFor finds for a lead into one control: nothing, a button, a link or a
 * plain text. The tests run in order: 'customer' shows nothing, 'custom' calls customDone, 'fwd'
 * opens a sheet, and what remains needs a phone number to call or to write to. For calls and
 * messages the link itself does the work, and its click handler only tells useLeadActions about
 * it.
 */
import { Check, MessageCircle, Phone } from 'lucide-react'
import type { Lead } from '../../../model/leads/lead'
import { telLink, whatsAppLink } from '../../../model/phone'
import { Button } from '../../ui/button'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { composeLeadMessage } from '../messages/compose-lead-message'
import { wasSent } from '../words/last-sent'
import { stepButton, stepFor } from '../words/lead-journey'
import { useSheets } from './use-sheets'

interface NextStepButtonProps {
  lead: Lead
  /** a pill for lists */
  small?: boolean
}

/** What is next for a lead, as one press. */
export function NextStepButton({ lead, small = false }: NextStepButtonProps) {
  const { journey, me } = useLeads()
  const { dial, sent, customDone } = useLeadActions()
  const { open } = useSheets()
  const step = stepFor(journey, lead)
  const text = small ? step.pill : stepButton(journey, lead)
  const look = small
    ? ({ variant: 'outline', size: 'sm', className: 'rounded-full' } as const)
    : ({ className: 'h-12 min-w-0 grow text-reading' } as const)

  if (step.id === 'customer') return null
  if (step.k === 'custom')
    return (
      <Button {...look} onClick={() => void customDone(lead)}>
        {text}
      </Button>
    )
  // `v` picks which sheet opens; a step without one opens the sheet for 'paid'.
  if (step.k === 'fwd')
    return (
      <Button {...look} onClick={() => open({ k: 'fwd', id: lead.id, v: step.v ?? 'paid' })}>
        <span className="truncate">{text}</span>
      </Button>
    )

  const isCall = step.k === 'dial'
  // Calls and messages both need a number, so one test covers them here. Without it a text takes
  // the control's place, cut to 'No phone' in the small form.
  if (!telLink(lead.phone)) {
    const missing = isCall
      ? 'No phone number on this lead. Add it on their page.'
      : 'No phone number on this lead.'
    return (
      <span className="min-w-0 grow self-center text-compact text-muted">{small ? 'No phone' : missing}</span>
    )
  }
  if (isCall)
    return (
      <Button {...look} asChild>
        <a href={telLink(lead.phone)} aria-label={`Call ${lead.name}`} onClick={() => dial(lead)}>
          {!small && <Phone aria-hidden="true" />}
          <span className="truncate">{text}</span>
        </a>
      </Button>
    )

  // `||` and not `??`, so an empty purpose also becomes 'reminder'.
  const purpose = step.p || 'reminder'
  // A message that was sent changes the label and look but not the link, so it can be sent again.
  // The outline variant is spread after `look` so that it wins.
  const isSent = wasSent(lead, purpose)
  const again = small ? 'Sent' : 'Reminder sent · send again'
  return (
    <Button {...look} {...(isSent && { variant: 'outline' })} asChild>
      <a
        href={whatsAppLink(lead.phone, composeLeadMessage(journey, lead, purpose, me).wa)}
        target="_blank"
        rel="noreferrer"
        onClick={() => sent(lead, purpose, 'wa')}
      >
        {!small && (isSent ? <Check aria-hidden="true" /> : <MessageCircle aria-hidden="true" />)}
        {isSent ? again : <ShortOnPhones text={text} />}
      </a>
    </Button>
  )
}

/** "Send the meeting reminder" beside other buttons leaves no room on a phone. */
function ShortOnPhones({ text }: { text: string }) {
  // 'Send the meeting reminder' reads 'Send reminder' on narrow screens. Both spans are rendered
  // and the styles hide one, so no script has to measure the width. A text of another form is
  // truncated instead.
  if (!/^Send the .* reminder$/.test(text)) return <span className="truncate">{text}</span>
  return (
    <>
      <span className="sm:hidden">Send reminder</span>
      <span className="max-sm:hidden">{text}</span>
    </>
  )
}
