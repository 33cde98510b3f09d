import type { Traits } from '../read-names'
import { type JobMethods, jobTraits } from './job-methods'
import { type LinkMethods, linkTraits } from './link-methods'

export interface HiringMethods extends JobMethods, LinkMethods {}

export const hiringTraits = { ...jobTraits, ...linkTraits } as const satisfies Traits<HiringMethods>
