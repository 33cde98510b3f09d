/*
 * Draws one person's day as a list row: times in and out, time worked, the kind of day and the
 * state of a review. Among several people the name and avatar lead; in one person's history the
 * date does. A see-through button covers the whole row and hands it to onOpen, so the contents
 * have no click handlers of their own.
 */
import { LogIn, LogOut, Monitor, Smartphone } from 'lucide-react'
import { shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { dayKindOf } from '../../../model/time/location-figures'
import type { LocationRow } from '../../../model/time/locations'
import { onClock } from '../../core/own-clock'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Dot } from '../../ui/dot'
import { mergeClasses } from '../../ui/merge-classes'
import { REVIEW_STATE_LABELS } from '../reviews/review-words'
import { DAY_KINDS } from './location-figures'

interface DayLogRowProps {
  row: LocationRow
  /** in somebody's own history, where the day tells more than the name */
  byDay?: boolean
  onOpen(row: LocationRow): void
}

/** One person's day in a line. */
export function DayLogRow({ row, byDay = false, onOpen }: DayLogRowProps) {
  // `in` is a reserved word and can't name a variable, hence the new name.
  const { personId, name, title, day, in: came, out, onBreak, inWhere, outWhere, workedMin, review } = row
  // Serves as the visible heading and as the start of the button's spoken label. By day, the part
  // before its first space also fills the circle where the avatar would be.
  const lead = byDay ? shortDay(day, true) : name
  // The check-in decides the device. The check-out is asked just when the check-in has no position
  // at all, not when it has one without a device.
  const device = (inWhere ?? outWhere)?.dev
  // Whatever isn't a computer gets the phone icon; with no device known, no icon is drawn below.
  const Device = device === 'computer' ? Monitor : Smartphone
  // The li must stay relative, since the button is stretched over its nearest positioned ancestor.
  // A missing time out reads as a break or as still in, and 0 minutes worked leaves an empty cell
  // that small screens hide. The button's label repeats the review state because it would
  // otherwise say just whose or which day it opens.
  return (
    <li className="relative border-line border-t transition-colors first:border-t-0 hover:bg-hover">
      <div
        className={mergeClasses(
          'num grid items-center gap-x-4 gap-y-1 px-4 py-2.5 text-sm',
          'grid-cols-[minmax(0,1fr)_auto] md:grid-cols-[minmax(0,1fr)_4.5rem_5.5rem_4rem_7rem_6rem]',
        )}
      >
        <span className="flex min-w-0 items-center gap-3">
          {byDay ? (
            <span
              aria-hidden="true"
              className="grid size-[34px] shrink-0 place-items-center rounded-full bg-surface text-muted text-xs"
            >
              {lead.split(' ')[0]}
            </span>
          ) : (
            <Avatar id={personId} name={name} size={34} />
          )}
          <span className="min-w-0">
            <span className="block truncate font-medium">{lead}</span>
            {!byDay && <span className="block truncate text-compact text-muted max-md:hidden">{title}</span>}
          </span>
        </span>
        <span className="flex items-center gap-1.5">
          <LogIn aria-label="In" className="size-3.5 text-muted" />
          {onClock(came) || '–'}
        </span>
        <span className="flex items-center gap-1.5 max-md:col-start-2 max-md:row-start-2">
          <LogOut aria-label="Out" className="size-3.5 text-muted" />
          {onClock(out) || (onBreak ? 'On a break' : 'Still in')}
        </span>
        <span className="text-muted max-md:col-start-2 max-md:row-start-3 max-md:empty:hidden">
          {workedMin > 0 && durationText(workedMin)}
        </span>
        <span className="flex items-center gap-1.5 text-muted max-md:col-start-1 max-md:row-start-2 max-md:pl-[46px]">
          {device && <Device aria-hidden="true" className="size-3.5" />}
          {DAY_KINDS[dayKindOf(row)].label}
        </span>
        {review && (
          <span className="max-md:pl-[46px]">
            <Badge tone={review.status === 'open' ? 'warn' : 'neutral'}>
              {review.status === 'open' && <Dot />}
              {REVIEW_STATE_LABELS[review.status]}
            </Badge>
          </span>
        )}
      </div>
      <button
        type="button"
        aria-label={`${lead}: open the day${review ? `, ${REVIEW_STATE_LABELS[review.status].toLowerCase()}` : ''}`}
        onClick={() => onOpen(row)}
        className="no-hit absolute inset-0"
      />
    </li>
  )
}
