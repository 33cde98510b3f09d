import type { Traits } from '../read-names'
import { type ApplicationMethods, applicationTraits } from './application-methods'
import { type JobMethods, jobTraits } from './job-methods'

export interface HiringMethods extends ApplicationMethods, JobMethods {}

export const hiringTraits = {
  ...applicationTraits,
  ...jobTraits,
} as const satisfies Traits<HiringMethods>
