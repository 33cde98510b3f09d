import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Jobs } from './jobs'

/** Nobody but its hiring manager decides on a job's applicants: whoever leaves gives theirs to somebody else. */
export const jobsToHandOver = {
  key: 'hiring.jobs',
  label: 'Jobs they hire for',
  count: (call: ReadCall, person: string) => call.records(Jobs).count({ managerId: person, status: RUNNING }),
  pass(call: ChangeCall, from: string, to: string) {
    for (const { id, reviewers } of call.records(Jobs).find({ managerId: from, status: RUNNING }))
      call.records(Jobs).change(id, { managerId: to, reviewers: reviewers.filter(one => one !== to) })
  },
}

const RUNNING = { in: ['draft', 'open', 'paused'] }
