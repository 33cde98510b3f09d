import type { ApplicationReview } from '../../../model/hiring/review'

export interface ReviewProps {
  review: ApplicationReview
  /** takes what a step answered */
  onChange(review: ApplicationReview): void
}
