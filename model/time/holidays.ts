import type { Holiday } from './day-plan'

export interface CompanyHoliday extends Holiday {
  id: string
  /** expected: it depends on the moon or the government's list, and may move */
  estimate: boolean
}

/** In the order in which they are offered. */
export const HOLIDAY_KINDS: Record<Holiday['kind'], string> = {
  general: 'Public holiday',
  executive: 'Government closure',
  company: 'Company holiday',
  optional: 'Optional',
}
