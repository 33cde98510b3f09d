import type { Traits } from '../read-names'
import { type ApplicationMethods, applicationTraits } from './application-methods'
import { type JobMethods, jobTraits } from './job-methods'
import { type HiringNumbersMethods, hiringNumbersTraits } from './numbers-methods'

export interface HiringMethods extends ApplicationMethods, HiringNumbersMethods, JobMethods {}

export const hiringTraits = {
  ...applicationTraits,
  ...hiringNumbersTraits,
  ...jobTraits,
} as const satisfies Traits<HiringMethods>
