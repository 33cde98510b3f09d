import type { Traits } from '../traits'
import type { ApplicationState } from './application'
import type { Job, JobContent, JobState } from './job'
import type { RoleTemplate } from './role-template'

export interface JobMethods {
  /** those that whoever asks sees, the newest first */
  'hiring.jobs'(): JobListRow[]
  'hiring.job.get'(id: string): Job
  /** an empty id makes a draft; refused where somebody else saved since `rev` was read */
  'hiring.job.save'(job: JobSave): Job
  'hiring.job.publish'(id: string): Job
  'hiring.job.pause'(id: string): Job
  'hiring.job.close'(id: string): Job
  'hiring.job.duplicate'(id: string): Job
  'hiring.job.archive'(id: string, archived: boolean): void
  'hiring.job.remove'(id: string, options: { withApplicants: boolean }): void
  /** the role library */
  'hiring.templates'(): RoleTemplate[]
  /** who can manage a job, review its applicants or meet them */
  'hiring.team'(): TeamMember[]
}

export const jobTraits = {
  'hiring.jobs': 'read',
  'hiring.team': 'read',
  'hiring.templates': 'read',
} as const satisfies Traits<JobMethods>

export type JobSave = Partial<JobContent> & { id: string; rev?: number | undefined; title: string }

export interface JobListRow {
  id: string
  title: string
  status: JobState
  archived: boolean
  applicants: number
  counts: Partial<Record<ApplicationState, number>>
  toReview: number
  views: number
  hires: number
  location: string
  workType: string
  managerName: string
  closesOn: string
  canEdit: boolean
  url: string
}

export interface TeamMember {
  id: string
  name: string
  title: string
}
