import type { Traits } from '../read-names'
import { type ApplicationMethods, applicationTraits } from './application-methods'
import { type JobMethods, jobTraits } from './job-methods'
import { type LinkMethods, linkTraits } from './link-methods'

export interface HiringMethods extends ApplicationMethods, JobMethods, LinkMethods {}

export const hiringTraits = {
  ...applicationTraits,
  ...jobTraits,
  ...linkTraits,
} as const satisfies Traits<HiringMethods>
