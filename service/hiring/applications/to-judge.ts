import { OPEN_STATES } from '../../../model/hiring/application'
import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { jobsSeen } from '../jobs/listed-jobs'
import { Applications, type StoredApplication } from './applications'

/** How many applications wait for the caller. */
export function countToJudge(call: ReadCall) {
  const { decided, scored, done } = judgedBy(call)
  const applications = call.records(Applications)
  return applications.count(decided) + applications.count(scored) - applications.count(done)
}

/** Those that do. */
export function toJudge(call: ReadCall): Where<StoredApplication> {
  const { decided, scored, done } = judgedBy(call)
  const ids = call
    .records(Applications)
    .find(done)
    .map(({ id }) => id)
  return { any: [decided, { ...scored, id: { not: ids } }] }
}

/** What waits for the caller as a hiring manager, and as a reviewer, with what they have scored of it. */
function judgedBy(call: ReadCall) {
  const { id: me } = call.me
  const jobs = jobsSeen(call)
  const managed = jobs.filter(({ managerId }) => managerId === me)
  const reviewed = jobs.filter(({ managerId, reviewers }) => managerId !== me && reviewers.includes(me))
  const waiting = { status: { in: OPEN_STATES }, held: false }
  const decided = { ...waiting, job: { in: managed.map(({ id }) => id) } }
  const scored = { ...waiting, job: { in: reviewed.map(({ id }) => id) } }
  return { decided, scored, done: { ...scored, scoredBy: { has: me } } }
}
