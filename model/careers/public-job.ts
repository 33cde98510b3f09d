import type { BlockKind } from '../hiring/steps'
import type { RichDoc } from '../rich/rich-doc'
import type { SiteCompany } from './candidate'

/** A job's page as anybody reads it. */
export interface PublicJob {
  job: {
    /** how its address ends; earlier ones lead here as well */
    slug: string
    title: string
    location: string
    workType: string
    salary: string
    closesOn: string
    minutes: number
    formFields: number
    process: { t: string; kind: 'assessment' | 'call'; minutes: number; blocks: number; types: BlockKind[] }[]
    aboutDoc: RichDoc
  }
  company: SiteCompany
  accent: string
  careersSlug: string
  /** whether the company shows its other jobs */
  hasCareersPage: boolean
  /** takes applications */
  open: boolean
  /** what the link that led here leaves out */
  hide?: ('details' | 'how' | 'intro')[] | undefined
  minAge: number
  /** what the candidate agrees to */
  consent: string
  mustHaves: string[]
  aiPolicy: string
  google: boolean
}
