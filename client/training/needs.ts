/*
 * Decides from a person's role and their optional training rights which training entries they are
 * offered; leads pass the first two checks by role alone, but not the third.
 */
import type { Role } from '../../model/access'
import type { Need } from '../core/client-module'

const LEADS: Role[] = ['owner', 'admin', 'manager']

export const GIVES_OR_BUILDS: Need = ({ role }, { training }) =>
  LEADS.includes(role) || Boolean(training?.canDesign)

export const REVIEWS_ANSWERS: Need = ({ role }, { training }) =>
  LEADS.includes(role) || Boolean(training?.canReview)

export const BUILDS_COURSES: Need = (_person, { training }) => Boolean(training?.canDesign)
