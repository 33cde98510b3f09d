/*
 * Loads the deductions for the review's person and day and lists them as cards. Nothing is drawn
 * while there is no data or the list is empty.
 */
import type { CheckInReview } from '../../../model/time/reviews'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DeductionCard } from '../deductions/deduction-card'
import { ReviewPart } from './review-part'

interface TimeTakenOffProps {
  review: CheckInReview
  onChanged(): Promise<void>
}

/** What was deducted from the reviewed day. */
export function TimeTakenOff({ review: { personId, day, hours }, onChanged }: TimeTakenOffProps) {
  // The call doesn't use deductedMin; it is listed so that a changed total on the review loads the
  // deductions again.
  const { data } = useLoaded(
    () => rpc('time.deductions.context', personId, day),
    [personId, day, hours.deductedMin],
  )
  if (!data?.items.length) return null
  return (
    <ReviewPart title="Time taken off">
      <div className="grid gap-3">
        {data.items.map(item => (
          <DeductionCard key={item.id} deduction={item} onChanged={() => void onChanged()} />
        ))}
      </div>
    </ReviewPart>
  )
}
