import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { Jobs, type StoredJob } from './jobs'

/** A job without its text: the pictures in that are megabytes, and whatever only lists jobs would read them all. */
export type ListedJob = Readonly<Omit<Rec<StoredJob>, 'aboutDoc'>>

/** Those that the caller sees, the newest first. */
export const jobsSeen = (call: ReadCall) =>
  listedJobs(call).filter(call.sees(Jobs) as (job: ListedJob) => boolean)

export const listedJobs = keptWhile([Jobs], (call): readonly ListedJob[] =>
  // of one moment, what came later counts as newer
  [...allJobs(call).values()].reverse().sort((one, other) => other.at.localeCompare(one.at)),
)

/** One of them, for the rows of other lists. */
export const listedJob = (call: ReadCall, id: string) => allJobs(call).get(id)

/** Read one by one, and then only those that changed. */
const allJobs = keptWhile<ReadonlyMap<string, ListedJob>>([Jobs], (call, earlier) => {
  const jobs = call.records(Jobs)
  const changed = earlier && jobs.since(earlier.seq)
  const known = new Map(earlier?.found)
  for (const id of changed?.removed ?? []) known.delete(id)
  for (const { aboutDoc: _text, ...job } of changed?.written ?? jobs.each()) known.set(job.id, job)
  return known
})
