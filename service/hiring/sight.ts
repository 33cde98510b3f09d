import type { ReadCall } from '../kernel/call'
import type { Where } from '../kernel/store/where'
import { Jobs, runsHiring } from './jobs/jobs'

interface OfJob {
  job: string
  /** whoever meets these applicants in a live call */
  panel: string[]
}

/** Of the jobs that they see, and whom they are to meet. */
export const seenOfJobs = (call: ReadCall): Where<OfJob> =>
  runsHiring(call) ? {} : { any: [ofOwnJobs(call), { panel: { has: call.me.id } }] }

/** Only of the jobs that they see. */
export const seenWithJobs = (call: ReadCall): Where<{ job: string }> =>
  runsHiring(call) ? {} : ofOwnJobs(call)

const ofOwnJobs = (call: ReadCall) => ({
  job: {
    in: call
      .seen(Jobs)
      .find()
      .map(({ id }) => id),
  },
})
