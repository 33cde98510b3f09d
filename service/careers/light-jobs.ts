import { careersSite, Jobs, jobAt, type StoredJob } from '../hiring'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import type { Rec } from '../kernel/store/kind'
import { withPictureFiles } from './job-pictures'

/**
 * Jobs with their pictures named, not in them: those are megabytes, and each answer that an applicant saves would read them
 * while everybody else of the company waits.
 */
const known = keptWhile([Jobs], () => new Map<string, Rec<StoredJob>>())

export const lightJob = (call: ReadCall, id: string) => light(call, id, () => call.records(Jobs).get(id))

/** The one to which an address leads. */
export const lightJobAt = (call: ReadCall, address: string) =>
  light(call, `at ${address}`, () => jobAt(call, address))

function light(call: ReadCall, key: string, read: () => Rec<StoredJob> | undefined) {
  const { slug: site } = careersSite.get(call)
  const [jobs, place] = [known(call), `${site} ${key}`]
  const job = jobs.get(place) ?? read()
  if (!job || jobs.has(place)) return job
  const lightened = { ...job, aboutDoc: withPictureFiles(job.aboutDoc, `/jobs/${site}/${job.slug}`) }
  jobs.set(place, lightened)
  return lightened
}
