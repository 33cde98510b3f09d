import type { ApplicationsAsked } from '../../../model/hiring/application-methods'
import type { Work } from '../../kernel/skill'

/** The first of them, and how many there are. */
export async function listedApplicants(work: Work, { sort, ...filter }: ApplicationsAsked) {
  const [{ items }, { total }] = await Promise.all([
    work.ask('hiring.apps', { ...filter, sort, limit: SHOWN }),
    work.ask('hiring.apps.counts', filter),
  ])
  return { items, total }
}

const SHOWN = 20
