import { Jobs } from '../../hiring'
import type { ReadCall } from '../../kernel/call'

/** The jobs that courses can be for. One that nobody has published may be the job of whoever asks. */
export function jobsToTeach(call: ReadCall) {
  const isSeen = call.sees(Jobs)
  return call
    .records(Jobs)
    .find()
    .filter(job => !job.archived && (job.publishedAt || isSeen(job)))
    .map(({ id, title, status }) => ({ id, title, status }))
}
