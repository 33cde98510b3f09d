import type { ReadCall } from '../kernel/call'
import type { Where } from '../kernel/store/where'
import { runsHiring } from './jobs/jobs'
import { jobsSeen } from './jobs/listed-jobs'

interface OfJob {
  job: string
  /** whoever meets these applicants */
  panel: string[]
}

/** Of the jobs that they see, and whom they are to meet. */
export const seenOfJobs = (call: ReadCall): Where<OfJob> =>
  runsHiring(call) ? {} : { any: [ofOwnJobs(call), { panel: { has: call.me.id } }] }

/** Of the jobs that they see, and those that they are to hold. */
export const seenByHosts = (call: ReadCall): Where<{ job: string; by: string }> =>
  runsHiring(call) ? {} : { any: [ofOwnJobs(call), { by: call.me.id }] }

const ofOwnJobs = (call: ReadCall) => ({ job: { in: jobsSeen(call).map(({ id }) => id) } })
