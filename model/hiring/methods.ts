import type { Traits } from '../read-names'
import { type JobMethods, jobTraits } from './job-methods'
import { type HiringNumbersMethods, hiringNumbersTraits } from './numbers-methods'

export interface HiringMethods extends HiringNumbersMethods, JobMethods {}

export const hiringTraits = {
  ...hiringNumbersTraits,
  ...jobTraits,
} as const satisfies Traits<HiringMethods>
