/*
 * Builds the ordered screen list that the preview's tabs and the applicant's screens share, with
 * the job's steps between the form and the end.
 */
import type { JobContent } from '../../../../model/hiring/job'

/** What applicants go through, in its order. */
export const applicantScreens = ({ steps }: Pick<JobContent, 'steps'>) => [
  { id: 'job', label: 'Job page' },
  { id: 'signin', label: 'Sign in' },
  { id: 'form', label: 'Form' },
  ...steps.map(({ id, t }, at) => ({ id, label: `${at + 1}. ${t}` })),
  { id: 'done', label: 'Sent' },
]
/**
 * Taken from the function itself, so a change to the entries reaches every user of the type.
 */
export type ApplicantScreens = ReturnType<typeof applicantScreens>
