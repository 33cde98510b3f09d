import type { Need } from '../core/client-module'

/** Whoever runs hiring, or manages or reviews some job. */
export const MANAGES_HIRING: Need = (_person, { hiring }) => Boolean(hiring?.canManage)

/** They, and whoever is to meet an applicant. */
export const MEETS_APPLICANTS: Need = (_person, { hiring }) => Boolean(hiring?.canManage || hiring?.panel)

/** They, and whoever took over an interview apart from the live calls, which no list has. */
export const OPENS_APPLICANTS: Need = (person, boot) =>
  MEETS_APPLICANTS(person, boot) || Boolean(boot.hiring?.hosts)

export const OPENS_JOBS: Need = (_person, { hiring }) => Boolean(hiring?.canCreate)
