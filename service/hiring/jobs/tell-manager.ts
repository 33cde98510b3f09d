import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import type { StoredJob } from './jobs'

/** Nobody else decides on these jobs' applicants: whoever takes them over must know. */
export function tellManager(call: ChangeCall, managerId: string, jobs: Rec<StoredJob>[]) {
  const [first, ...others] = jobs
  if (!managerId || !first) return
  // with a first job, Hiring opens to them: also in an app that is open by then
  call.touch('boot', managerId)
  notify(call, {
    to: managerId,
    kind: 'assigned',
    event: 'hiring.managed',
    text: `You are now the hiring manager ${others.length ? `of ${jobs.length} jobs` : `for ${first.title || 'a new job'}`}`,
    link: others.length ? 'hiring.jobs' : `hiring.job?id=${first.id}`,
  })
}
