/*
 * Finds a job by the title that somebody typed, and words the line for a title that matched none.
 */
import type { Work } from '../../kernel/skill'

export async function jobCalled(work: Work, typed: string | undefined) {
  if (!typed) return undefined
  return work.called(await work.ask('hiring.jobs'), ({ title }) => title, typed)[0]
}

export const jobNotFound = (typed: string | undefined, job: unknown) =>
  typed && !job ? [`I can't find a job called “${typed}”. Of all jobs:`] : []
