import type { Traits } from '../read-names'
import { type ApplicationMethods, applicationTraits } from './application-methods'
import { type CallMethods, callTraits } from './call-methods'
import { type JobMethods, jobTraits } from './job-methods'
import { type LinkMethods, linkTraits } from './link-methods'

export interface HiringMethods extends ApplicationMethods, CallMethods, JobMethods, LinkMethods {}

export const hiringTraits = {
  ...applicationTraits,
  ...callTraits,
  ...jobTraits,
  ...linkTraits,
} as const satisfies Traits<HiringMethods>
