import type { ApplicantSource } from '../../../model/hiring/application'
import type { LinkPart } from '../../../model/hiring/link'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'

/** A tracking link of a job. Its address holds its id, so that it never changes. */
export interface StoredLink {
  job: string
  source: ApplicantSource
  /** of the job's page, as it was when the link was made */
  path: string
  /** the company's own name for it */
  label: string
  archived: boolean
  hide: LinkPart[]
  /** whole taka */
  spend: number
  by: string
  at: string
}

export const Links = kind<StoredLink>('job_link', {
  area: null,
  columns: ['job'],
  indexes: [['job']],
})

/** How often a job's page was opened on a day, through a link or, where that is empty, without one. */
interface DayOfVisits {
  job: string
  link: string
  day: string
  n: number
}

export const Visits = kind<DayOfVisits>('job_visit', {
  area: null,
  columns: ['job', 'link', 'day', 'n'],
  indexes: [['job', 'day'], ['link'], ['day']],
})

/** Whether the link that somebody came through leaves a part out. */
export const linkHides = (call: ReadCall, link: string, part: StoredLink['hide'][number]) =>
  Boolean(link && call.records(Links).get(link)?.hide.includes(part))
