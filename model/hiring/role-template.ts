import type { JobContent } from './job'

/** A role of the library: what a new job for it begins with. */
export interface RoleTemplate
  extends Pick<JobContent, 'roleId' | 'title' | 'fn' | 'about' | 'form' | 'steps' | 'review' | 'settings'> {
  /** the role's own name */
  t: string
  family: string
  blurb: string
  /** what else people call it, in English and Bangla: they look for it by that */
  words: string
  /** what it takes an applicant */
  minutes: number
}
