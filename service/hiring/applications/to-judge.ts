import { OPEN_STATES } from '../../../model/hiring/application'
import type { ReadCall } from '../../kernel/call'
import { jobsSeen } from '../jobs/listed-jobs'
import { Applications } from './applications'

/** Applications that wait for the caller: to be decided as their hiring manager, or scored as a reviewer. */
export function countToJudge(call: ReadCall) {
  const { id: me } = call.me
  const jobs = jobsSeen(call)
  const managed = jobs.filter(({ managerId }) => managerId === me)
  const reviewed = jobs.filter(({ managerId, reviewers }) => managerId !== me && reviewers.includes(me))
  const waiting = { status: { in: OPEN_STATES }, held: false }
  const [decided, scored] = [managed, reviewed].map(some => ({
    ...waiting,
    job: { in: some.map(({ id }) => id) },
  }))
  const applications = call.records(Applications)
  const done = { ...scored, scoredBy: { has: me } }
  return applications.count(decided) + applications.count(scored) - applications.count(done)
}
