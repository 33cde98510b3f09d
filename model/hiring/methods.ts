import type { Traits } from '../read-names'
import { type ApplicationMethods, applicationTraits } from './application-methods'
import { type CallMethods, callTraits } from './call-methods'
import { type JobMethods, jobTraits } from './job-methods'

export interface HiringMethods extends ApplicationMethods, CallMethods, JobMethods {}

export const hiringTraits = {
  ...applicationTraits,
  ...callTraits,
  ...jobTraits,
} as const satisfies Traits<HiringMethods>
