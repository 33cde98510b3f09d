/*
 * Draws one lead as a card on the board: who it is, where it stands, and a footer with its step.
 * The journey and the team come from useLeads, so the parent passes just the lead and whether its
 * owner should show. Owner resolves the id against that team.
 */
import { Clock } from 'lucide-react'
import type { Lead } from '../../../model/leads/lead'
import { Avatar } from '../../ui/avatar'
import { mergeClasses } from '../../ui/merge-classes'
import { useLeads } from '../data/leads-data'
import { LeadLogo } from '../kit/lead-logo'
import { LeadName } from '../kit/lead-name'
import { OpenLead } from '../list/open-lead'
import { StepPill } from '../sheets/step-pill'
import { isLate } from '../words/lead-journey'
import { ownerFirstName } from '../words/owner-first-name'
import { ctxLine } from '../words/where-it-stands'

export function BoardCard({ lead, showsOwner }: { lead: Lead; showsOwner: boolean }) {
  const { journey } = useLeads()
  const { biz } = lead
  // Worked out once for two signs that must agree: the red text and the clock before it.
  const isTooLate = isLate(journey, lead)
  return (
    <article className="relative rounded-md border border-line bg-card p-3 transition-shadow hover:shadow-raised">
      <OpenLead lead={lead} />
      <div className="flex gap-3">
        <LeadLogo lead={lead} size={40} />
        <div className="min-w-0 grow">
          <LeadName lead={lead} />
          {biz && (
            <p data-vexo-outside="" className="truncate text-compact text-muted">
              {biz}
            </p>
          )}
          <p className={mergeClasses('line-clamp-2 text-compact', isTooLate ? 'text-bad' : 'text-muted')}>
            {isTooLate && <Clock aria-hidden="true" className="-mt-0.5 mr-1 inline size-3.5" />}
            {ctxLine(journey, lead)}
          </p>
        </div>
      </div>
      <div className="mt-2.5 flex min-h-8 items-center gap-2 border-line border-t pt-2.5">
        {showsOwner && <Owner id={lead.owner} />}
        <span className="ml-auto">
          <StepPill lead={lead} />
        </span>
      </div>
    </article>
  )
}

/**
 * Takes the raw owner id, which may be empty or belong to nobody in the team.
 */
function Owner({ id }: { id: string }) {
  const { me } = useLeads()
  // Undefined for an id that isn't in the team, and the avatar then gets "?". Its dashed look
  // depends on the id alone, so an unknown id isn't drawn like an empty one.
  const name = me.team.find(person => person.id === id)?.name
  return (
    <span className="flex min-w-0 items-center gap-1.5 text-compact text-muted">
      <Avatar id={id} name={name ?? '?'} size={22} dashed={!id} />
      <span className="truncate">{ownerFirstName(me, id)}</span>
    </span>
  )
}
