import { GIVES_COURSES, IN_TRAINING, RUNS_TRAINING } from '../training/rights'

/** Does the steps that are theirs, and reads their own plan. */
export const IN_JOURNEYS = IN_TRAINING
/** Watches over the first weeks of those they answer for. */
export const LEADS_JOINERS = GIVES_COURSES
/** Builds journeys and says who gets them. */
export const BUILDS_JOURNEYS = RUNS_TRAINING
