export { ownPlan } from './plans/own-plan'
export { stillClosed } from './plans/still-closed'
export { reviewsSteps, stepsToReview } from './plans/to-review'
