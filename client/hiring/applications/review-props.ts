import type { ApplicationDetail } from '../../../model/hiring/review'

export interface ReviewProps {
  review: ApplicationDetail
  /** takes what a step answered */
  onChange(review: ApplicationDetail): void
}
