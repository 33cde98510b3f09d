import type { Traits } from '../read-names'
import { type JobMethods, jobTraits } from './job-methods'

export interface HiringMethods extends JobMethods {}

export const hiringTraits = { ...jobTraits } as const satisfies Traits<HiringMethods>
