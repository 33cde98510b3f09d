import { toast } from 'sonner'
import type { CheckInReview } from '../../../../model/time/reviews'
import { useStep } from '../../../ui/form/use-saving'

export interface ReviewActionProps {
  review: CheckInReview
  onChanged(review: CheckInReview): void
  onReload(): Promise<void>
}

/** One step on a review at a time; when it is refused, the review is read again as it may have moved on. */
export function useReviewAction({ onChanged, onReload }: ReviewActionProps) {
  const { busy, step } = useStep()
  async function act(done: string, work: () => Promise<CheckInReview>) {
    const isDone = await step('act', async () => {
      onChanged(await work())
      toast.success(done)
    })
    if (!isDone) void onReload()
    return isDone
  }
  return { busy: Boolean(busy), act }
}
