/*
 * Shows a lead's identity, standing and contact buttons in one card. What `callNeed` returns is
 * worked out once at the top and used twice: as a status line below the buttons, and to mark the
 * call button when a call is due. Phone calls leave through a `tel` link and are reported through
 * `dial`, whereas WhatsApp and email first open a message sheet.
 */
import { Clock, Globe, Mail, MessageCircle, Phone } from 'lucide-react'
import { isCancelled, isPastDue, type Lead } from '../../../model/leads/lead'
import { telLink } from '../../../model/phone'
import { nowBd } from '../../core/bd-clock'
import { usePresence } from '../../core/presence'
import { AskVexoButton } from '../../ui/ask-vexo-button'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { PresenceAvatars } from '../../ui/presence'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { HeatBadge } from '../kit/heat-badge'
import { LeadLogo } from '../kit/lead-logo'
import { phaseColor } from '../phases/phase-colors'
import { PhaseRing } from '../phases/phase-ring'
import { useSheets } from '../sheets/use-sheets'
import { leadDueText } from '../words/lead-due-text'
import { phaseFor } from '../words/lead-journey'
import { callNeed } from '../words/where-it-stands'

/** Who it is, how they stand and every way to reach them. */
export function LeadHeaderCard({ lead }: { lead: Lead }) {
  const { journey } = useLeads()
  // The key holds the lead's id, so the avatars belong to this lead alone and not to the whole
  // list.
  const { people } = usePresence(`lead:${lead.id}`)
  const need = callNeed(journey, lead)
  return (
    <section aria-label="Lead" className="rounded-lg border border-line bg-card p-4 md:p-5">
      <div className="flex items-start gap-3">
        <LeadLogo lead={lead} size={56} />
        <div className="min-w-0 grow">
          <h1 data-vexo-outside="" data-hero-to="" className="break-words font-semibold text-xl">
            {lead.name}
          </h1>
          {lead.biz && (
            <p data-vexo-outside="" className="break-words text-muted text-sm">
              {lead.biz}
            </p>
          )}
        </div>
        <PresenceAvatars people={people} />
        <AskVexoButton compact item={{ source: 'leads', id: lead.id, title: lead.name, what: 'lead' }} />
      </div>
      <Standing lead={lead} />
      <WaysToReach lead={lead} need={need} />
      {need && (
        <p
          role="status"
          className={mergeClasses(
            'mt-3 flex items-start gap-1.5 text-compact text-muted',
            need.t === 'bad' && 'text-bad',
          )}
        >
          <Clock className="mt-0.5 size-3.5 shrink-0" aria-hidden="true" />
          {need.w}
        </p>
      )}
    </section>
  )
}

/**
 * Shows the phase, the heat and the due time as a row of badges. The phase id picks both the
 * colour and the ring, so the two agree.
 */
function Standing({ lead }: { lead: Lead }) {
  const { journey } = useLeads()
  const { id, t } = phaseFor(journey, lead)
  // Cancelled leads share the 'closed' phase with other closed ones, so the phase title alone
  // can't tell them apart. Both checks must hold before "Cancelled" replaces it.
  const isClosed = id === 'closed'
  const color = phaseColor(journey, id)
  // A closed lead has nothing due. The empty text also drops the badge, so its past-due check
  // isn't reached.
  const due = lead.closed ? '' : leadDueText(lead)
  return (
    <div className="mt-3 flex flex-wrap gap-2">
      <span
        className="inline-flex h-6 items-center gap-1.5 rounded-sm px-2 font-medium text-xs"
        style={{ background: `color-mix(in srgb, ${color} 16%, transparent)` }}
      >
        <PhaseRing journey={journey} phase={id} />
        {isClosed && isCancelled(lead) ? 'Cancelled' : t}
      </span>
      <HeatBadge heat={lead.heat} />
      {due && (
        <Badge tone={isPastDue(lead, nowBd()) ? 'bad' : 'good'}>
          <Clock aria-hidden="true" />
          {due}
        </Badge>
      )}
    </div>
  )
}

interface WaysToReachProps {
  lead: Lead
  /**
   * Taken from the function itself, so this type follows any change in what `callNeed` returns.
   */
  need: ReturnType<typeof callNeed>
}

/**
 * Each button depends on its own contact detail, and the number serves both Call and WhatsApp. A
 * lead with just an email address gets one button.
 */
function WaysToReach({ lead, need }: WaysToReachProps) {
  const { id, name, phone, email, website, page } = lead
  const { dial } = useLeadActions()
  const { open } = useSheets()
  const tel = telLink(phone)
  // The website comes first; `page` steps in when the website is empty, and both share the one
  // "Page" button.
  const site = website || page
  // Without any contact detail the whole grid is left out, and with it the `lead-contact` anchor
  // of the tour.
  if (!tel && !email && !site) return null
  // A need of type 'wait' is still shown as text under the buttons, but doesn't highlight the call
  // button. Any other type adds the violet border and puts the need's words into the label for
  // screen readers.
  const isDue = need && need.t !== 'wait'
  return (
    <div
      data-tour="lead-contact"
      className="mt-4 grid grid-cols-2 gap-2 sm:flex sm:flex-wrap [&>*]:h-11 sm:[&>*]:h-10"
    >
      {tel && (
        <Button asChild variant="outline" className={isDue ? 'border-violet' : ''}>
          <a href={tel} aria-label={`Call ${name}${isDue ? `. ${need.w}` : ''}`} onClick={() => dial(lead)}>
            <Phone />
            Call
          </a>
        </Button>
      )}
      {tel && (
        <Button variant="outline" onClick={() => open({ k: 'msg', id, m: 'wa' })}>
          <MessageCircle />
          WhatsApp
        </Button>
      )}
      {email && (
        <Button variant="outline" onClick={() => open({ k: 'msg', id, m: 'mail' })}>
          <Mail />
          Email
        </Button>
      )}
      {site && (
        <Button asChild variant="outline">
          <a href={withScheme(site)} target="_blank" rel="noreferrer">
            <Globe />
            Page
          </a>
        </Button>
      )}
    </div>
  )
}

const withScheme = (address: string) => (/^https?:/i.test(address) ? address : `https://${address}`)
