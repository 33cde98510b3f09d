import { OPEN_STATES } from '../../../model/hiring/application'
import type { ReadCall } from '../../kernel/call'
import { Jobs } from '../jobs/jobs'
import { Applications } from './applications'

/** Applications that wait for the caller: to be decided as their hiring manager, or scored as a reviewer. */
export function countToJudge(call: ReadCall) {
  const { id: me } = call.me
  const ofJobs = call.seen(Jobs).pick({ any: [{ managerId: me }, { reviewers: { has: me } }] }, ['managerId'])
  const idsOf = (isManager: boolean) =>
    ofJobs.flatMap(([job, managerId]) => ((managerId === me) === isManager ? job : []))
  const waiting = { status: { in: OPEN_STATES }, held: false }
  const [decided, scored] = [idsOf(true), idsOf(false)].map(jobs => ({ ...waiting, job: { in: jobs } }))
  const applications = call.records(Applications)
  const done = { ...scored, scoredBy: { has: me } }
  return applications.count(decided) + applications.count(scored) - applications.count(done)
}
