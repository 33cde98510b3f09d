/*
 * Shows what to do next with an open lead and the ways to do it: the step's own button, quick call
 * and WhatsApp buttons, a menu of further actions and the other steps. The step and its wording
 * are worked out from the shared journey and the lead, so nothing is stored here. Most actions
 * just open a sheet by its key and the lead's id; calling follows a phone link instead.
 */
import { Ellipsis, MessageCircle, Phone } from 'lucide-react'
import type { Lead } from '../../../../model/leads/lead'
import { telLink } from '../../../../model/phone'
import { Button } from '../../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { useLeads } from '../../data/leads-data'
import { useLeadActions } from '../../data/use-lead-actions'
import { PhaseRing } from '../../phases/phase-ring'
import { NextStepButton } from '../../sheets/next-step-button'
import { useSheets } from '../../sheets/use-sheets'
import { phaseFor, stepFor } from '../../words/lead-journey'
import { nowText } from '../../words/where-it-stands'
import { OtherSteps } from './other-steps'

/**
 * Shared by the icon buttons here and the menu's trigger, so that they keep one size.
 */
const ROUND = 'size-10 rounded-full'

export function NextStep({ lead }: { lead: Lead }) {
  const { journey } = useLeads()
  const { dial } = useLeadActions()
  const { open } = useSheets()
  // Used three ways: its name heads the card, its key decides whether a call button is added, and
  // its custom mark changes the wording in the menu.
  const step = stepFor(journey, lead)
  const { title, text } = nowText(journey, lead)
  // Without a usable number this is empty, and both the call and the WhatsApp button are left out.
  // The call button is also left out when the step itself is to dial, since the main button stands
  // for that already. Where it is shown, the link places the call and dial runs on the same click.
  const tel = telLink(lead.phone)
  return (
    <div className="grid grid-cols-1 gap-3 rounded-md bg-surface p-4">
      <p className="flex items-center gap-2 text-compact text-muted">
        <PhaseRing journey={journey} phase={phaseFor(journey, lead).id} />
        Next step: {step.t}
      </p>
      <p data-vexo-outside="" className="break-words">
        {title && <strong>{title}. </strong>}
        {text}
      </p>
      {/* a phone has no room for all of them in one line */}
      <div className="flex items-center gap-2 max-sm:flex-wrap max-sm:[&>:first-child]:basis-full">
        <NextStepButton lead={lead} />
        {tel && step.k !== 'dial' && (
          <Button asChild variant="outline" size="icon" className={ROUND}>
            <a href={tel} aria-label={`Call ${lead.name}`} title="Call" onClick={() => dial(lead)}>
              <Phone />
            </a>
          </Button>
        )}
        {tel && (
          <Button
            variant="outline"
            size="icon"
            className={ROUND}
            aria-label={`WhatsApp ${lead.name}`}
            title="WhatsApp"
            onClick={() => open({ k: 'msg', id: lead.id, m: 'wa' })}
          >
            <MessageCircle />
          </Button>
        )}
        <MoreActions lead={lead} isOnOwnStep={Boolean(step.custom)} />
      </div>
      <OtherSteps lead={lead} step={step} />
    </div>
  )
}

/**
 * Holds what is less often the next thing to do; every item only opens a sheet, so choosing one
 * changes nothing on the lead yet.
 */
function MoreActions({ lead: { id }, isOnOwnStep }: { lead: Lead; isOnOwnStep: boolean }) {
  // Moving is offered only if the journey has at least one custom step to move to. A lead already
  // on such a step reads “Move to another step”.
  const { journey } = useLeads()
  const { open } = useSheets()
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button
          variant="outline"
          size="icon"
          className={ROUND}
          aria-label="More actions"
          data-tour="lead-more"
        >
          <Ellipsis />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        {journey.shape.steps.some(({ custom }) => custom) && (
          <DropdownMenuItem onSelect={() => open({ k: 'move', id })}>
            {isOnOwnStep ? 'Move to another step' : 'Move to a step…'}
          </DropdownMenuItem>
        )}
        <DropdownMenuItem onSelect={() => open({ k: 'later', id })}>Call later</DropdownMenuItem>
        <DropdownMenuSeparator />
        <DropdownMenuItem className="text-bad" onSelect={() => open({ k: 'close', id })}>
          Close the lead…
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
