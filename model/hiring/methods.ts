import type { JobGradeMethods } from '../grades/job-grade'
import type { Traits } from '../read-names'
import { type ApplicationMethods, applicationTraits } from './application-methods'
import { type ContractMethods, contractTraits } from './contract-methods'
import { type JobMethods, jobTraits } from './job-methods'
import { type LinkMethods, linkTraits } from './link-methods'

export interface HiringMethods
  extends ApplicationMethods,
    ContractMethods,
    JobGradeMethods,
    JobMethods,
    LinkMethods {}

export const hiringTraits = {
  ...applicationTraits,
  ...contractTraits,
  ...jobTraits,
  ...linkTraits,
} as const satisfies Traits<HiringMethods>
