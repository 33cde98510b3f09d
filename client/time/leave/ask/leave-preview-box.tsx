/*
 * Tells what the chosen days would cost and, when the balance falls short, offers ways to go on.
 * It shows a placeholder until there is a preview, or the error with a retry if the check failed.
 * The two ways out only report back to the parent, which changes the ask and so brings about a new
 * preview.
 */
import { dayMonthShort, todayBd } from '../../../../model/dates'
import type { LeaveAsk, LeavePreview, LeaveSplit } from '../../../../model/time/leave-request'
import { daysText } from '../../../../model/words'
import { Button } from '../../../ui/button'
import { mergeClasses } from '../../../ui/merge-classes'

interface LeavePreviewBoxProps {
  preview?: LeavePreview
  error?: string
  ask: LeaveAsk
  retry(): void
  /**
   * Gets the last day that the balance still covers; the first day stays as it was.
   */
  onShorten(end: string): void
  onRestUnpaid(): void
}

/** The cost of the chosen days, before anything is sent. */
export function LeavePreviewBox({ preview, error, ask, retry, ...ways }: LeavePreviewBoxProps) {
  const { start, end } = ask
  // An error is shown only while there is no preview at all; with one present, the preview wins.
  if (!preview)
    return error ? (
      <p role="alert" className="text-bad text-compact">
        Couldn't check these dates: {error}{' '}
        <Button variant="link" className="h-auto p-0 text-compact" onClick={retry}>
          Try again
        </Button>
      </p>
    ) : (
      <div className="h-11 animate-pulse rounded-md bg-surface" />
    )
  // The tinted background and the ways out belong to a preview that isn't ok. Days left and the
  // unpaid part are shown for one that is.
  const { ok, days, after, holidays, warnings, split } = preview
  return (
    <div
      aria-live="polite"
      className={mergeClasses('rounded-md px-4 py-3 text-sm', ok ? 'bg-surface' : 'bg-warn-soft')}
    >
      <p className="num">
        <strong className="font-semibold">{days ? daysText(days) : 'No days'}</strong>
        {ok && after !== null && ` · ${daysText(after)} left${inYear(ask)} after this`}
        {start !== end && ` · ${dayMonthShort(start)} to ${dayMonthShort(end)}`}
      </p>
      {holidays.length > 0 && (
        <p className="mt-0.5 text-compact text-muted">Not counted: {holidays.join(', ')}</p>
      )}
      {warnings.map(warning => (
        <p key={warning} className="mt-0.5 text-compact text-warn">
          {warning}
        </p>
      ))}
      {ok && split?.unpaid && (
        <p className="mt-0.5 text-compact text-muted">
          Without pay: {daysText(split.unpaid.days)}, from {dayMonthShort(split.unpaid.start)}
        </p>
      )}
      {!ok && split && <WaysOut split={split} {...ways} />}
    </div>
  )
}

/** Each year has days of its own: unless all of it is this year's leave, it says of which they are left. */
function inYear({ start, end }: LeaveAsk) {
  // Dates start with the year, so the first four characters are enough. Leave from 2025-12-30 to
  // 2026-01-02 gives " in 2025", the year of its first day; leave wholly within the current year
  // adds nothing.
  const [year, last] = [start.slice(0, 4), end.slice(0, 4)]
  return year === last && year === todayBd().slice(0, 4) ? '' : ` in ${year}`
}

interface WaysOutProps extends Pick<LeavePreviewBoxProps, 'onShorten' | 'onRestUnpaid'> {
  split: LeaveSplit
}

/** Too little is left: people ask for that much, or for the other days without pay. */
function WaysOut({ split: { covered, unpaid }, onShorten, onRestUnpaid }: WaysOutProps) {
  // Either part may be missing. With 2 days covered and 3 not, the buttons offer only the 2 or the
  // other 3 unpaid; with none covered, a single button offers all 3 unpaid.
  if (!covered && !unpaid) return null
  return (
    <div className="mt-2 flex flex-wrap gap-2">
      {covered && (
        <Button variant="outline" size="sm" onClick={() => onShorten(covered.end)}>
          Only {daysText(covered.days)}, to {dayMonthShort(covered.end)}
        </Button>
      )}
      {unpaid && (
        <Button variant="outline" size="sm" onClick={onRestUnpaid}>
          {covered ? `The other ${daysText(unpaid.days)} unpaid` : `Take ${daysText(unpaid.days)} unpaid`}
        </Button>
      )}
    </div>
  )
}
