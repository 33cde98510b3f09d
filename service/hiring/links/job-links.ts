/*
 * Makes, changes and lists the tracking links of a job, with what each brought in. createLink and
 * changeLink both ask editableJob for the job before they write, while jobLinks asks for no more
 * than a job that the caller sees. Both writers answer through linkView, which reads the job's
 * list again, so a link comes back in the shape that the list has.
 */
import type { ApplicantSource } from '../../../model/hiring/application'
import type { JobLink } from '../../../model/hiring/link'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { Applications } from '../applications/applications'
import { siteSlug } from '../careers/site'
import { editableJob } from '../jobs/job-view'
import { Jobs } from '../jobs/jobs'
import { Links, type StoredLink, Visits } from './links'

/** A job's links, the oldest first, with who came through each. */
export function jobLinks(call: ReadCall, job: string): JobLink[] {
  call.seen(Jobs).need(job)
  const links = call.records(Links).find({ job })
  // One condition serves both totals, so applications and visits are each read once for the whole
  // list rather than once per link.
  const among = { link: { in: links.map(({ id }) => id) } }
  const states = call.records(Applications).totals(['link', 'status'], { where: among })
  const visits = call.records(Visits).totals(['link'], { where: among, sum: 'n' })
  return links.map(link => {
    const own = states.filter(one => one.link === link.id)
    // Leaves out the statuses it is given: of 3 started and 1 approved, count() is 4 and
    // count('started') is 1.
    const count = (...but: string[]) =>
      own.reduce((sum, { status, count }) => sum + (but.includes(String(status)) ? 0 : count), 0)
    const { by: _by, at: _at, job: _job, path, rev: _rev, seq: _seq, ...rest } = link
    return {
      ...rest,
      url: `${call.office.settings.origin}${path}?src=${link.id}`,
      views: visits.find(one => one.link === link.id)?.sum ?? 0,
      applicants: count(),
      submitted: count('started'),
      hires: own.find(({ status }) => status === 'approved')?.count ?? 0,
    }
  })
}

export function createLink(
  call: ChangeCall,
  job: string,
  source: ApplicantSource,
  rest: Pick<StoredLink, 'label' | 'spend' | 'hide'>,
) {
  const { slug } = editableJob(call, job)
  const { id } = call.records(Links).add({
    ...{ job, source, ...rest },
    // posters keep what they say, whatever the job is called later
    path: `/jobs/${siteSlug(call)}/${slug}`,
    ...{ archived: false, by: call.me.id, at: call.now.toISOString() },
  })
  return linkView(call, job, id)
}

export function changeLink(
  call: ChangeCall,
  id: string,
  change: (link: Rec<StoredLink>) => Partial<StoredLink>,
) {
  const link = call.records(Links).need(id)
  // The right to change a link hangs on its job, so the link is looked up first and nothing is
  // written until its job has passed.
  editableJob(call, link.job)
  call.records(Links).change(id, change(link))
  return linkView(call, link.job, id)
}

/**
 * The cast holds as long as the link stays with its job: a change that wrote another `job` would
 * make find come back with undefined.
 */
const linkView = (call: ReadCall, job: string, id: string) =>
  jobLinks(call, job).find(link => link.id === id) as JobLink
