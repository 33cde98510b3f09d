import type { JobGradeMethods } from '../grades/job-grade'
import type { Traits } from '../read-names'
import { type ApplicationMethods, applicationTraits } from './application-methods'
import { type ContractMethods, contractTraits } from './contract-methods'
import { type JobMethods, jobTraits } from './job-methods'

export interface HiringMethods extends ApplicationMethods, ContractMethods, JobGradeMethods, JobMethods {}

export const hiringTraits = {
  ...applicationTraits,
  ...contractTraits,
  ...jobTraits,
} as const satisfies Traits<HiringMethods>
