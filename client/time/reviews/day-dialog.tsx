/*
 * Opens one row of the location list as a dialog. A row with a review hands over to the review
 * dialog, which loads the review by its id; a row without one is drawn from its own fields, with
 * nothing loaded here. For that second path the row is first turned into the same timeline shape
 * that reviews use, so both share the parts for events and places.
 */
import { shortDay } from '../../../model/dates'
import type { LocationRow } from '../../../model/time/locations'
import type { ReviewEvent } from '../../../model/time/reviews'
import { Avatar } from '../../ui/avatar'
import { FormModal } from '../../ui/form/form-modal'
import { DayEvents } from './day-events'
import { DayPlaces } from './day-places'
import { ReviewDialog } from './review-dialog'
import { ReviewPart } from './review-part'

interface DayDialogProps {
  row: LocationRow
  onClose(): void
  onChanged(): void
}

/** Somebody's day: its review, or when and where it was if nothing about it is unusual. */
export function DayDialog({ row, onClose, onChanged }: DayDialogProps) {
  if (row.review) return <ReviewDialog id={row.review.id} onClose={onClose} onChanged={onChanged} />
  const { personId, name, title, day } = row
  // Both parts below read this one timeline; with `legs` null, the places come from the `where` of
  // its events.
  const timeline = timelineOf(row)
  return (
    <FormModal
      open
      onClose={onClose}
      size="md"
      title={
        <span className="flex items-center gap-3">
          <Avatar id={personId} name={name} size={40} />
          {name}
        </span>
      }
      desc={[title, shortDay(day, true)].filter(Boolean).join(' · ')}
    >
      <ReviewPart title="The day">
        <DayEvents day={{ timeline }} />
      </ReviewPart>
      <ReviewPart title="Where">
        <DayPlaces day={{ timeline, legs: null }} />
      </ReviewPart>
      <p className="text-muted text-sm">No review for this day. Nothing was flagged.</p>
    </FormModal>
  )
}

/**
 * Check-in, breaks, check-out, in that order, because break lengths and labels are read from
 * neighbouring events. A missing time leaves its event out.
 */
function timelineOf({ in: came, out, inWhere, outWhere, source, breaks }: LocationRow): ReviewEvent[] {
  return [
    ...(came ? [{ id: 'in', kind: 'in' as const, at: came, where: inWhere ?? undefined, source }] : []),
    ...breaks,
    ...(out ? [{ id: 'out', kind: 'out' as const, at: out, where: outWhere ?? undefined, source }] : []),
  ]
}
