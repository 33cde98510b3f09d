export { OnboardingHome } from './home/onboarding-home'
export { StepReviewDialog } from './reviews/step-review-dialog'
