/*
 * Shows one reason of a review as a small pill, coloured by its level and labelled from the shared
 * model. A cleared reason keeps its label but turns faint, so the reader still sees what was
 * found.
 */
import { flagLabel, type ReviewReason } from '../../../model/time/reviews'
import { Dot } from '../../ui/dot'
import { mergeClasses } from '../../ui/merge-classes'
import { REVIEW_LEVEL_LABELS } from './review-words'

/** What a rule found; struck through once it no longer holds. */
export function ReasonChip({ reason }: { reason: ReviewReason }) {
  const { level, cleared } = reason
  return (
    <span
      className={mergeClasses(
        'inline-flex items-center gap-1.5 rounded-full border border-line px-2 py-0.5 text-xs',
        REVIEW_LEVEL_LABELS[level].ink,
        cleared && 'text-faint line-through',
      )}
    >
      <Dot />
      {flagLabel(reason)}
    </span>
  )
}
