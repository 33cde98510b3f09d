/*
 * Moves a job between draft, open, paused and closed, archives it and removes it. Each exported
 * function first loads the job through editableJob, which also refuses whoever may not change it,
 * then checks the state it is in. Changes of status end in moveTo, which keeps the times in step.
 */
import { todayBd } from '../../../model/dates'
import type { JobState } from '../../../model/hiring/job'
import { publishChecklist } from '../../../model/hiring/readiness'
import { RUNS_HIRING } from '../../../model/hiring/rights'
import { lowerFirstAlways } from '../../../model/words'
import { JobGrades } from '../../grades'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { checkRight } from '../../kernel/rights'
import { Applications } from '../applications/applications'
import { removeApplicants } from '../applications/remove-applicants'
import { stopMeetingsOfJob } from '../calls/stop-meetings'
import { siteSlug } from '../careers/site'
import { Links } from '../links/links'
import { JobEditions } from './editions'
import { checkCanManage, editableJob } from './job-view'
import { Jobs } from './jobs'

/** Opens a job for applications, the first time or again. */
export function publishJob(call: ChangeCall, id: string) {
  const job = editableJob(call, id)
  // Publishing an open job again changes nothing, not even changedAt.
  if (job.status === 'open') return job
  if (job.archived) refuse('Restore this job first.')
  const missing = publishChecklist(job).find(({ ok }) => !ok)
  if (missing) refuse(`This job isn't ready yet. Still to do: ${lowerFirstAlways(missing.label)}.`)
  // The manager may have lost access to hiring since the job was saved, so this is checked again
  // before opening.
  checkCanManage(call, job.managerId)
  // A last day of today still passes; only an earlier one is refused. The days are compared as
  // text.
  if (job.closesOn && job.closesOn < todayBd(call.now))
    refuse('Its last day for applications is over. Choose a later one, or none.')
  siteSlug(call)
  return moveTo(call, id, 'open')
}

export function pauseJob(call: ChangeCall, id: string) {
  const { status } = editableJob(call, id)
  // A paused job passes too, so pausing twice does no harm beyond a new changedAt.
  if (status !== 'open' && status !== 'paused') refuse('Only an open job can be paused.')
  return moveTo(call, id, 'paused')
}

export function closeJob(call: ChangeCall, id: string) {
  const { status } = editableJob(call, id)
  if (status === 'draft') refuse('This job was never published. Delete the draft instead.')
  return moveTo(call, id, 'closed')
}

export function archiveJob(call: ChangeCall, id: string, archived: boolean) {
  // Restoring takes the same path with archived false, so a restored job is still closed and has
  // to be published again.
  if (editableJob(call, id).status !== 'closed') refuse('Close this job first.')
  call.records(Jobs).change(id, { archived })
}

/** With its applicants only for those who run hiring; whoever was hired keeps their record and their contract. */
export function removeJob(call: ChangeCall, id: string, withApplicants: boolean) {
  const { status } = editableJob(call, id)
  const applicants = call.records(Applications).count({ job: id })
  if (applicants && !withApplicants)
    refuse('People have applied for this job. Close it and archive it instead.')
  // A job nobody applied for skips this block, so its own manager can remove it, in any state and
  // without RUNS_HIRING.
  if (applicants) {
    checkRight(call, RUNS_HIRING)
    if (status !== 'closed') refuse('Close this job first.')
    stopMeetingsOfJob(call, id)
    removeApplicants(call, id)
  }
  // Links, editions and the grade are found by the job's id, so they go before the job itself.
  for (const link of call.records(Links).find({ job: id })) call.records(Links).remove(link.id)
  for (const edition of call.records(JobEditions).find({ job: id }))
    call.records(JobEditions).remove(edition.id)
  // The grade is stored under the job's own id, and not every job has one.
  if (call.records(JobGrades).get(id)) call.records(JobGrades).remove(id)
  call.records(Jobs).remove(id)
}

function moveTo(call: ChangeCall, id: string, status: JobState) {
  const now = call.now.toISOString()
  // The first opening stays on record: a job opened, paused and opened again keeps its first
  // publishedAt, while changedAt moves each time.
  const { publishedAt } = call.records(Jobs).need(id)
  return call
    .records(Jobs)
    .change(id, { status, changedAt: now, publishedAt: publishedAt || (status === 'open' ? now : '') })
}
