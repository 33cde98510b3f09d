/*
 * Lays out the table of open leads: a head and rows that share one grid and one set of ticks. With
 * `canAssign` a row has a checkbox and names the owner; without it, a logo and when the next step
 * is due. A button from `OpenLead` covers the row and opens the lead, until picking begins and a
 * tap ticks it instead. Ticks from a box, a tap or a long press go through the same `toggle`, so
 * the head's count and its select-all box follow.
 */
import { ChevronRight, User } from 'lucide-react'
import { dayMonthShort } from '../../../model/dates'
import { isPastDue, type Lead } from '../../../model/leads/lead'
import { nowBd } from '../../core/bd-clock'
import { Checkbox } from '../../ui/checkbox'
import { LinkButton } from '../../ui/form/link-button'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { useLeads } from '../data/leads-data'
import { LeadLogo } from '../kit/lead-logo'
import { LeadName } from '../kit/lead-name'
import { PhaseRing } from '../phases/phase-ring'
import { leadDueText } from '../words/lead-due-text'
import { phaseFor } from '../words/lead-journey'
import { ctxLine } from '../words/where-it-stands'
import { LeadFieldChips } from './lead-field-chips'
import { OpenLead } from './open-lead'
import { OwnerName } from './owner-name'
import type { TickedLeads } from './use-ticked-leads'

/**
 * Three tracks on a phone, five from `md`, six from `lg`. Cells hide at the same breakpoints, so a
 * cell that is added or hidden needs its track changed here, or the ones after it slip a column.
 * The button over the row takes no track, being absolutely placed.
 */
const COLUMNS =
  'grid items-center gap-x-3 px-4 grid-cols-[2.375rem_minmax(0,1fr)_auto] md:grid-cols-[2.375rem_minmax(0,1fr)_4rem_9rem_1rem] lg:grid-cols-[2.375rem_minmax(0,1fr)_minmax(0,1fr)_4rem_10rem_1rem]'

interface RowProps {
  ticked: TickedLeads
  /** hands out leads, and so ticks them and reads whose they are */
  canAssign: boolean
}

export function OpenLeadsHead({ shown, ticked, canAssign }: RowProps & { shown: Lead[] }) {
  // Select-all works on what is shown: with a and x ticked and a and b shown, it sets the ticks to
  // a and b, dropping x; pressed again, it clears them.
  const ids = shown.map(({ id }) => id)
  // False for an empty list, so the box isn't checked when there is nothing to tick.
  const isWhole = ticked.isWhole(ids)
  return (
    <div
      className={mergeClasses(
        COLUMNS,
        'min-h-11 border-line border-b text-compact text-muted',
        !canAssign && 'max-md:hidden',
      )}
    >
      {canAssign ? (
        <Checkbox
          data-tour="list-tick"
          aria-label={isWhole ? 'Clear all' : 'Select all'}
          checked={isWhole || (ticked.ids.length > 0 && 'indeterminate')}
          onCheckedChange={() => ticked.toggleAll(ids)}
        />
      ) : (
        <span />
      )}
      <span className="num truncate">
        {ticked.ids.length
          ? `${ticked.ids.length} ticked`
          : ticked.isPicking
            ? 'Tap leads to tick them'
            : 'Lead'}
      </span>
      <span className="max-lg:hidden">Where they are</span>
      <span className="max-md:hidden">Came in</span>
      <span className="max-md:hidden">{canAssign ? 'Owner' : 'Next step'}</span>
      {canAssign && (
        <span className="md:hidden">
          <LinkButton quiet onClick={ticked.isPicking ? ticked.stop : ticked.start}>
            {ticked.isPicking ? 'Done' : 'Select'}
          </LinkButton>
        </span>
      )}
    </div>
  )
}

export function PickableLeadRow({ lead, ticked, canAssign }: RowProps & { lead: Lead }) {
  const { journey } = useLeads()
  const { id, name, biz, phone, cameIn } = lead
  const phase = phaseFor(journey, lead)
  // Its parts are joined by ' · ' and taken apart again below: commas on narrow screens, separate
  // items on wide ones. Another separator in `ctxLine` would leave both in one piece.
  const stands = ctxLine(journey, lead)
  // The first tick makes `isPicking` true, so after one long press plain taps tick too; unticking
  // the last lead goes back to opening, unless picking was started with Select.
  const toggle = () => ticked.toggle(id)
  return (
    <div
      className={mergeClasses(
        COLUMNS,
        'relative min-h-18 py-3 transition-colors hover:bg-hover',
        ticked.has(id) && 'bg-violet-soft hover:bg-violet-soft',
      )}
    >
      <OpenLead
        lead={lead}
        onPick={ticked.isPicking ? toggle : undefined}
        onLongPress={canAssign ? toggle : undefined}
      />
      {canAssign ? (
        <Checkbox
          aria-label={`Tick ${name}`}
          checked={ticked.has(id)}
          onCheckedChange={toggle}
          className="relative"
        />
      ) : (
        <LeadLogo lead={lead} size={38} />
      )}
      <div className="min-w-0">
        <LeadName lead={lead} />
        <p data-vexo-outside="" className="truncate text-compact text-muted max-lg:hidden">
          {biz || phone}
        </p>
        <p className="text-compact text-muted lg:hidden">
          {phase.t}: {stands.replaceAll(' · ', ', ')}
        </p>
        {canAssign && (
          <p className="flex items-center gap-1 text-compact text-muted md:hidden">
            <User className="size-3.5" aria-hidden="true" />
            <OwnerName lead={lead} />
          </p>
        )}
        <LeadFieldChips lead={lead} />
      </div>
      <div className="min-w-0 max-lg:hidden">
        <p className="flex items-center gap-1.5">
          <PhaseRing journey={journey} phase={phase.id} />
          {phase.t}
        </p>
        <MetaLine items={stands.split(' · ')} className="truncate" />
      </div>
      <span className="num text-compact text-muted max-md:hidden">
        {cameIn && dayMonthShort(cameIn.slice(0, 10))}
      </span>
      {canAssign ? (
        <span className="truncate text-compact max-md:hidden">
          <OwnerName lead={lead} />
        </span>
      ) : (
        <span
          className={mergeClasses(
            'num text-compact max-md:max-w-24 max-md:text-right',
            isPastDue(lead, nowBd()) && 'text-bad',
          )}
        >
          {leadDueText(lead)}
        </span>
      )}
      {!ticked.isPicking && (
        <ChevronRight
          aria-hidden="true"
          className={mergeClasses('size-4 text-faint', !canAssign && 'max-md:hidden')}
        />
      )}
    </div>
  )
}
