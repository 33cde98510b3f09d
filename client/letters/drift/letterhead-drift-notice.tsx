/*
 * Shows a warning line with the day company details changed and how much there is to check. It
 * only renders the drift it is given, so whoever uses it decides whether there is one.
 */
import { TriangleAlert } from 'lucide-react'
import { letterDate } from '../../../model/letters/letter-texts'
import type { LetterheadDrift } from '../../../model/letters/letterhead'
import { mergeClasses } from '../../ui/merge-classes'

/** Before something goes out on paper that may be out of date. */
export const LetterheadDriftNotice = ({
  drift,
  className,
}: {
  /**
   * One item reads "Check it still matches", three read "Check the 3 changes".
   */
  drift: LetterheadDrift
  className?: string
}) => (
  <p
    role="status"
    className={mergeClasses(
      'flex items-start gap-2 rounded-md bg-warn-soft px-3 py-2 text-compact text-warn',
      className,
    )}
  >
    <TriangleAlert className="mt-px size-4 shrink-0" aria-hidden="true" />
    <span>
      Company details changed on {letterDate(drift.since)}, after the letterhead was set. Check{' '}
      {drift.items.length === 1 ? 'it still matches' : `the ${drift.items.length} changes`} before sending.
    </span>
  </p>
)
