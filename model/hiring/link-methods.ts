/*
 * Types the calls that manage a job's tracked links and the careers site. Saving the site takes
 * only its settings, and the answer adds the address and company name.
 */
import type { Traits } from '../traits'
import type { ApplicantSource } from './application'
import type { CareersSettings } from './careers'
import type { JobLink, LinkPart } from './link'

export interface LinkMethods {
  'hiring.links'(job: string): JobLink[]
  'hiring.link.create'(
    job: string,
    source: ApplicantSource,
    label: string,
    spend: number,
    options: { hide: LinkPart[] },
  ): JobLink
  'hiring.link.update'(link: string, change: Partial<Pick<JobLink, 'hide' | 'label' | 'spend'>>): JobLink
  /** stops a link, or starts it again */
  'hiring.link.archive'(link: string): JobLink

  'hiring.careers.get'(): CareersSite
  'hiring.careers.save'(site: CareersSettings): CareersSite
}

/**
 * `as const` keeps 'read' a literal type, and `satisfies` checks it without widening it.
 */
export const linkTraits = { 'hiring.links': 'read' } as const satisfies Traits<LinkMethods>

export type CareersSite = CareersSettings & { url: string; companyName: string }
