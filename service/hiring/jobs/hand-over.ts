import { OPEN_STATES } from '../../../model/hiring/application'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Applications } from '../applications/applications'
import { mayHire } from './job-view'
import { Jobs } from './jobs'

/** Nobody but its hiring manager decides on a job's applicants: whoever leaves gives theirs to somebody else. */
export const jobsToHandOver = {
  key: 'hiring.jobs',
  label: 'Jobs they hire for',
  count: (call: ReadCall, person: string) => jobsOf(call, person).length,
  takers: mayHire,
  pass(call: ChangeCall, from: string, to: string) {
    for (const { id, reviewers } of jobsOf(call, from))
      call.records(Jobs).change(id, { managerId: to, reviewers: reviewers.filter(one => one !== to) })
  },
}

/** Those that run, and closed ones whose applicants still wait. */
const jobsOf = (call: ReadCall, managerId: string) =>
  call
    .records(Jobs)
    .find({ managerId })
    .filter(
      ({ id, status }) =>
        status !== 'closed' || call.records(Applications).count({ job: id, status: { in: OPEN_STATES } }) > 0,
    )
