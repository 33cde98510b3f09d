import type { BlockKind } from '../hiring/steps'
import type { RichDoc } from '../rich/rich-doc'
import type { SiteCompany } from './candidate'

/** A job's page as anybody reads it. */
export interface PublicJob {
  job: {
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
