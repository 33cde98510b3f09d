import type { JobGradeMethods } from '../grades/job-grade'
import type { Traits } from '../read-names'
import { type ContractMethods, contractTraits } from './contract-methods'
import { type JobMethods, jobTraits } from './job-methods'

export interface HiringMethods extends JobMethods, ContractMethods, JobGradeMethods {}

export const hiringTraits = { ...jobTraits, ...contractTraits } as const satisfies Traits<HiringMethods>
