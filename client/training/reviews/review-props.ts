/*
 * The props shared by the two review forms: the queue item, its loaded work, and what to call
 * after a decision.
 */
import type { ReviewQueueItem, ReviewWork } from '../../../model/training/review'

export interface ReviewProps {
  item: ReviewQueueItem
  work: ReviewWork
  onDone(): void
}
