/*
 * Draws the three steps to a closed month and marks which are done and which one is up now. The
 * component only renders; stepsOf derives the steps from the counts, checks and period status of
 * the month, and nothing is stored.
 */
import { Check } from 'lucide-react'
import type { CloseMonth } from '../../../model/money/close'
import { translate } from '../../core/strings'
import { mergeClasses } from '../../ui/merge-classes'

/** The way to a closed month: what people do, what is checked, and the lock. */
export const CloseSteps = ({ month }: { month: CloseMonth }) => (
  <ol data-tour="close-path" aria-label="Steps to close" className="mt-5 grid gap-3 sm:grid-cols-3">
    {stepsOf(month).map(({ label, sub, isDone, isNow }) => (
      <li
        key={label}
        className={mergeClasses(
          'flex items-center gap-3 border-line border-t-2 pt-3',
          isDone && 'border-good',
          isNow && 'border-warn',
        )}
      >
        <span
          className={mergeClasses(
            'grid size-6 shrink-0 place-items-center rounded-full border border-line',
            isDone && 'border-0 bg-good-soft text-good',
            isNow && 'border-warn',
          )}
        >
          {isDone && <Check className="size-3.5" aria-label="Done" />}
          {isNow && <span className="size-2 rounded-full bg-warn" />}
        </span>
        <span className="min-w-0 text-sm">
          <span className="block font-medium">{label}</span>
          <span className={`block text-compact ${isNow ? 'text-warn' : 'text-muted'}`}>{sub}</span>
        </span>
      </li>
    ))}
  </ol>
)

/**
 * At most one step is current, because the conditions exclude each other: blockers first, then
 * failing checks, then the lock. With 0 blockers and 5 of 6 checks passing, the checks are
 * current. A closed month without blockers whose checks pass has no current step.
 */
function stepsOf({ blockers, items, more, checks, period }: CloseMonth) {
  const passing = checks.filter(({ ok }) => ok).length
  // Counts everything still to do, blockers included. The text uses it only when there are no
  // blockers, and then all that is left is optional: 4 listed items and 2 more read "6 optional,
  // none needed".
  const optional = items.length + more
  const isClosed = period.status === 'closed'
  // An empty list of checks counts as passed, since 0 equals 0.
  const passes = passing === checks.length
  // A soft-closed month isn't closed here, so the last step stays undone and just its small text
  // changes. The labels are used as React keys and must differ.
  return [
    {
      label: 'Things to do first',
      isDone: !blockers,
      isNow: blockers > 0,
      sub: blockers ? `${blockers} needed` : optional ? `${optional} optional, none needed` : 'All done',
    },
    {
      label: translate('close.checks'),
      isDone: passes,
      isNow: !blockers && !passes,
      sub: `${passing} of ${checks.length} pass`,
    },
    {
      label: isClosed ? 'Locked' : 'Close the month',
      isDone: isClosed,
      isNow: !isClosed && !blockers && passes,
      sub: isClosed ? 'Books locked' : period.status === 'soft_closed' ? 'Locked for staff for now' : 'Open',
    },
  ]
}
