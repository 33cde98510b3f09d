/*
 * Lists the interviews the caller is to hold as tasks for their own work page. Live calls with
 * them on the panel and invites they sent themselves are brought into one shape, then share the
 * fields that follow from the time.
 */
import { bdMoment } from '../../../model/dates'
import { addMinutesDhaka } from '../../../model/hiring/call-times'
import { IN_HIRING } from '../../../model/hiring/rights'
import type { MyWorkTask } from '../../../model/projects/my-work'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { Jobs } from '../jobs/jobs'
import { whoComes } from './call-mails'
import { Calls, upcoming } from './calls'
import { Invites } from './invites'

/** The interviews that the caller is to hold. */
export function interviewTasks(call: ReadCall): MyWorkTask[] {
  if (!hasRight(call, IN_HIRING)) return []
  const calls = call
    .records(Calls)
    .find({ ...upcoming(call), panel: { has: call.me.id } }, { by: 'startsAt' })
    .map(one => ({
      ...taskFor(call, one),
      ...{ id: one.id, at: one.startsAt, page: 'hiring.interviews', params: {} },
    }))
  // Cut to the minute, such as 2026-12-01T10:00, to compare with stored times.
  const now = bdMoment(call.now).slice(0, 16)
  // An invite has no end, so it stays listed for half an hour after its start: at 11:00, one from
  // 10:30 still shows.
  const invites = call
    .seen(Invites)
    .find({ by: call.me.id, at: { from: addMinutesDhaka(now, -30) }, isCancelled: false }, { by: 'at' })
    .map(({ id, at, job }) => ({
      ...taskFor(call, { job, applications: [id] }),
      ...{ id, at, page: 'hiring.candidate', params: { id } },
    }))
  // A start of 2026-12-03T15:00 becomes due on 2026-12-03, with 2026-12-03T15:00:00+06:00 as its
  // moment.
  return [...calls, ...invites].map(({ at, ...task }) => ({
    ...task,
    ...{ source: 'hiring', status: 'Interview', due: at.slice(0, 10), when: `${at}:00+06:00` },
  }))
}

const taskFor = (call: ReadCall, { job, applications }: { job: string; applications: string[] }) => ({
  title: `Meet ${whoComes(call, { applications })} for ${call.records(Jobs).need(job).title}`,
})
