export { StepReviewDialog } from './reviews/step-review-dialog'
