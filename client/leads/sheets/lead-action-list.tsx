/*
 * Draws leads as rows that can be opened, swiped or moved on with a next-step button. The list is
 * virtual, and each row gets the mode and edge style chosen for the whole list. Opening a row
 * clears the lead's new mark, tells the parent and then goes to the profile. The line under the
 * name is worded by mode and by whether the lead is closed.
 */
import type { Lead } from '../../../model/leads/lead'
import { peekLink } from '../../core/peek-link'
import { mergeClasses } from '../../ui/merge-classes'
import { VirtualList } from '../../ui/virtual-list'
import { useLeads } from '../data/leads-data'
import { newLeadIds } from '../data/new-leads'
import { useLeadsNav } from '../data/use-leads-nav'
import { LeadLogo } from '../kit/lead-logo'
import { NewBadge } from '../kit/new-badge'
import { OwnerName } from '../list/owner-name'
import { leadDueText } from '../words/lead-due-text'
import { isLate, phaseFor, stepFor } from '../words/lead-journey'
import { ctxLine } from '../words/where-it-stands'
import { stageWords } from './lead-kicker'
import { NextStepButton } from './next-step-button'
import { SwipeRow } from './swipe-row'

interface LeadActionListProps {
  leads: Lead[]
  /** whether a row tells how far the lead is, or what it waits for */
  mode?: 'phase' | 'ctx'
  /** from edge to edge of a sheet */
  flush?: boolean
  /**
   * Called before the profile opens, so that a sheet holding the list can close itself.
   */
  onOpen?(): void
}

/** Leads, each with its next step in reach. */
export const LeadActionList = ({ leads, mode = 'phase', flush = false, onOpen }: LeadActionListProps) => (
  <VirtualList
    divided
    estimate={66}
    items={leads}
    keyOf={({ id }) => id}
    className={flush ? '-mx-6 max-sm:-mx-5' : 'overflow-clip rounded-lg border border-line bg-card'}
    render={lead => <LeadRow lead={lead} mode={mode} flush={flush} onOpen={onOpen} />}
  />
)

/**
 * The list fills in defaults for mode and flush, so a row requires both and has no defaults of its
 * own.
 */
type LeadRowProps = Required<Pick<LeadActionListProps, 'mode' | 'flush'>> & {
  lead: Lead
  onOpen?: (() => void) | undefined
}

function LeadRow({ lead, mode, flush, onOpen }: LeadRowProps) {
  const nav = useLeadsNav()
  const openLead = () => {
    // The mark is dropped on opening, not on being scrolled into view, so the badge stays until
    // someone presses the row.
    newLeadIds.drop(lead.id)
    onOpen?.()
    nav.profile(lead.id)
  }
  return (
    <SwipeRow lead={lead} enabled={!lead.closed}>
      <div className={mergeClasses('flex items-center gap-3 py-3', flush ? 'px-6 max-sm:px-5' : 'px-4')}>
        <button
          type="button"
          onClick={openLead}
          {...peekLink('leads.lead', { id: lead.id })}
          className="hit flex min-w-0 grow items-center gap-3 text-left"
        >
          <LeadLogo lead={lead} />
          <span className="min-w-0 grow">
            <span className="flex items-center gap-1.5 font-medium text-sm">
              {!lead.closed && lead.heat === 'Hot' && (
                <span role="img" aria-label="Hot" className="size-2 shrink-0 rounded-full bg-warn" />
              )}
              <span className="truncate">{lead.name}</span>
              {newLeadIds.has(lead.id) && <NewBadge />}
            </span>
            <LeadLine lead={lead} mode={mode} />
          </span>
        </button>
        {!lead.closed && <NextStepButton small lead={lead} />}
      </div>
    </SwipeRow>
  )
}

function LeadLine({ lead, mode }: Pick<LeadRowProps, 'lead' | 'mode'>) {
  const { journey, me } = useLeads()
  const step = stepFor(journey, lead)
  const phase = phaseFor(journey, lead).t
  const late = isLate(journey, lead)
  // Colours the whole line, but only in 'ctx' mode and for open leads. In 'phase' mode lateness is
  // told by a red due text at the end instead.
  const isPressing = mode === 'ctx' && !lead.closed && (late || step.id === 'logdemo')
  // In 'ctx' mode a closed lead shows its stage and an open one what it waits for. In 'phase' mode
  // both show the phase, and an open lead has its next step added, as in "phase · step".
  const text =
    mode === 'ctx'
      ? lead.closed
        ? stageWords(lead)
        : ctxLine(journey, lead)
      : lead.closed
        ? phase
        : `${phase} · ${step.s}`
  return (
    <span className="block truncate text-compact text-muted">
      <span className={isPressing ? 'text-bad' : ''}>{text}</span>
      {(me.admin || me.assigner) && (
        <>
          {' · '}
          <OwnerName lead={lead} />
        </>
      )}
      {mode === 'phase' && late && <span className="text-bad"> · {leadDueText(lead)}</span>}
    </span>
  )
}
