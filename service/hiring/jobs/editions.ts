import type { JobContent } from '../../../model/hiring/job'
import type { ChangeCall } from '../../kernel/call'
import { kind, type Rec } from '../../kernel/store/kind'
import type { StoredJob } from './jobs'

/** What applicants were asked, and how it is scored: an application keeps that for good, whatever the job asks later. */
export interface JobEdition extends Pick<JobContent, 'title' | 'form' | 'steps' | 'review' | 'settings'> {
  job: string
  isCurrent: boolean
}

export const JobEditions = kind<JobEdition>('job_edition', {
  area: null,
  columns: ['job', 'isCurrent'],
  indexes: [['job', 'isCurrent']],
})

/** The edition that whoever applies now gets. */
export function currentEdition(
  call: ChangeCall,
  { id: job, title, form, steps, review, settings }: Rec<StoredJob>,
) {
  const editions = call.records(JobEditions)
  return (
    editions.first({ job, isCurrent: true }) ??
    editions.add({ job, isCurrent: true, title, form, steps, review, settings })
  )
}

/** A job changed: the next applicant gets another edition. */
export function endEdition(call: ChangeCall, job: string) {
  const current = call.records(JobEditions).first({ job, isCurrent: true })
  if (current) call.records(JobEditions).change(current.id, { isCurrent: false })
}
