/*
 * Draws leads as rows in a virtual list, for open and closed ones alike. Whether a lead is closed
 * decides both the line under its name and what stands at the right end.
 */
import { ChevronRight } from 'lucide-react'
import type { Lead } from '../../../model/leads/lead'
import { mergeClasses } from '../../ui/merge-classes'
import { VirtualList } from '../../ui/virtual-list'
import { useLeads } from '../data/leads-data'
import { LeadLogo } from '../kit/lead-logo'
import { LeadName } from '../kit/lead-name'
import { StepPill } from '../sheets/step-pill'
import { closedText } from '../words/closed-text'
import { isLate } from '../words/lead-journey'
import { ctxLine } from '../words/where-it-stands'
import { LeadFieldChips } from './lead-field-chips'
import { OpenLead } from './open-lead'
import { OwnerName } from './owner-name'

interface LeadRowsProps {
  leads: Lead[]
  /**
   * For those who see leads of several people; without it the owner isn't named.
   */
  showsOwner?: boolean
}

/** Leads below each other, each with its next step or how it ended. */
export const LeadRows = ({ leads, showsOwner = false }: LeadRowsProps) => (
  <VirtualList
    divided
    animate={false}
    items={leads}
    keyOf={({ id }) => id}
    estimate={60}
    render={lead => <LeadRow lead={lead} showsOwner={showsOwner} />}
  />
)

/**
 * An open lead shows where it stands and a pill for its next step. A closed one shows how it ended
 * and a plain arrow, as no step is offered for it. The arrow is hidden from screen readers, being
 * mere decoration.
 */
function LeadRow({ lead, showsOwner }: { lead: Lead; showsOwner: boolean }) {
  const { journey } = useLeads()
  const { closed } = lead
  // The row is positioned to be the frame for anything placed absolutely in it. The line below the
  // name turns red when `isLate` says so, and the owner, if shown, takes on that colour unless it
  // sets its own.
  return (
    <div className="relative flex min-h-15 items-center gap-3 px-4 py-2.5 transition-colors hover:bg-hover">
      <OpenLead lead={lead} />
      <LeadLogo lead={lead} size={38} />
      <div className="min-w-0 grow">
        <LeadName lead={lead} />
        <p className={mergeClasses('text-compact text-muted', isLate(journey, lead) && 'text-bad')}>
          {closed ? closedText(lead) : ctxLine(journey, lead)}
          {showsOwner && (
            <>
              {' · '}
              <OwnerName lead={lead} />
            </>
          )}
        </p>
        <LeadFieldChips lead={lead} />
      </div>
      {closed ? (
        <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-faint" />
      ) : (
        <StepPill lead={lead} />
      )}
    </div>
  )
}
