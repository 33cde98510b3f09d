import { OPEN_STATES } from '../../../model/hiring/application'
import type { Job } from '../../../model/hiring/job'
import type { JobListRow, TeamMember } from '../../../model/hiring/job-methods'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone, whoMay } from '../../people'
import { Applications } from '../applications/applications'
import { jobUrl } from '../careers/site'
import { Visits } from '../links/links'
import { Jobs, runsHiring, type StoredJob } from './jobs'
import { jobsSeen } from './listed-jobs'

/** A job as its editor gets it. */
export function jobView(call: ReadCall, job: Rec<StoredJob>): Job {
  const { oldSlugs: _old, by, at, changedAt, seq: _seq, ...content } = job
  const canEdit = mayEditJob(call, job)
  // reviewers have no part in what is agreed with whoever is hired
  const { contract, ...settings } = content.settings
  return {
    ...content,
    // whoever can't decide any more is to be replaced
    managerId: mayHire(call).includes(job.managerId) ? job.managerId : '',
    settings: canEdit ? content.settings : settings,
    applications: call.records(Applications).count({ job: job.id }),
    canEdit,
    managerName: everyone(call).nameOf(job.managerId),
    url: jobUrl(call, job.slug),
    createdBy: everyone(call).nameOf(by),
    createdAt: at,
    updatedAt: changedAt,
  }
}

const mayEditJob = (call: ReadCall, { managerId }: Pick<StoredJob, 'managerId'>) =>
  managerId === call.me.id || runsHiring(call)

export function checkMayEdit(call: ReadCall, job: Pick<StoredJob, 'managerId'>) {
  if (!mayEditJob(call, job)) refuse('Only its hiring manager or an admin can change this job.', 'forbidden')
}

/** A job for those who write it: what it offers is for nobody else. */
export function editableJob(call: ReadCall, id: string) {
  const job = call.seen(Jobs).need(id)
  checkMayEdit(call, job)
  return job
}

/** All jobs that the caller sees, each with how its applicants stand. */
export function jobList(call: ReadCall): JobListRow[] {
  const jobs = jobsSeen(call)
  const { nameOf } = everyone(call)
  const among = { job: { in: jobs.map(({ id }) => id) } }
  const states = call.records(Applications).totals(['job', 'status'], { where: among })
  const visits = new Map(
    call
      .records(Visits)
      .totals(['job'], { where: among, sum: 'n' })
      .map(({ job, sum }) => [job, sum]),
  )
  return jobs.map(job => {
    const own = states.filter(one => one.job === job.id)
    const counts: JobListRow['counts'] = Object.fromEntries(own.map(({ status, count }) => [status, count]))
    return {
      id: job.id,
      title: job.title,
      status: job.status,
      archived: job.archived,
      applicants: own.reduce((sum, { count }) => sum + count, 0),
      counts,
      toReview: OPEN_STATES.reduce((sum, state) => sum + (counts[state] ?? 0), 0),
      views: visits.get(job.id) ?? 0,
      hires: counts.approved ?? 0,
      location: job.location,
      workType: job.workType,
      managerName: nameOf(job.managerId),
      closesOn: job.closesOn,
      canEdit: mayEditJob(call, job),
      url: job.publishedAt && jobUrl(call, job.slug),
    }
  })
}

/** Ids of the colleagues who can manage a job, review its applicants or meet them. */
export const mayHire = (call: ReadCall) => whoMay(call, 'hiring.decide')

/** Who acts on what its applicants say: its hiring manager, or whoever is left where they have gone. */
export function lookAfter(call: ReadCall, job: StoredJob): readonly string[] {
  const able = new Set(mayHire(call))
  const here = able.has(job.managerId) ? [] : job.reviewers.filter(id => able.has(id))
  return here.length ? here : mayAgree(call, job)
}

/** Who agrees on terms with whoever is hired, which reviewers have no part in. */
export const mayAgree = (call: ReadCall, { managerId }: StoredJob): readonly string[] =>
  mayHire(call).includes(managerId) ? [managerId] : whoMay(call, 'hiring.careers.save')

export function hiringTeam(call: ReadCall): TeamMember[] {
  const { byId, nameOf } = everyone(call)
  return mayHire(call).map(id => ({ id, name: nameOf(id), title: byId.get(id)?.jobTitle ?? '' }))
}

/** Nobody but the hiring manager decides: whoever can't would leave all applicants waiting. */
export function checkCanManage(call: ReadCall, managerId = '') {
  if (managerId && !mayHire(call).includes(managerId))
    refuse(`${everyone(call).nameOf(managerId)} has no access to hiring. Choose another hiring manager.`)
}
