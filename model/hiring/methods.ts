import type { Traits } from '../read-names'
import { type CallMethods, callTraits } from './call-methods'
import { type JobMethods, jobTraits } from './job-methods'

export interface HiringMethods extends CallMethods, JobMethods {}

export const hiringTraits = { ...callTraits, ...jobTraits } as const satisfies Traits<HiringMethods>
