import { jobsSeen, listedJobs } from '../../hiring'
import type { ReadCall } from '../../kernel/call'

/** The jobs that courses can be for. One that nobody has published may be the job of whoever asks. */
export function jobsToTeach(call: ReadCall) {
  const seen = new Set(jobsSeen(call).map(({ id }) => id))
  return listedJobs(call)
    .filter(({ id, archived, publishedAt }) => !archived && (publishedAt || seen.has(id)))
    .map(({ id, title, status }) => ({ id, title, status }))
}
