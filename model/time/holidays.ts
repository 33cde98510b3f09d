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

export interface HolidayMethods {
  'time.holidays.list'(year: number): CompanyHoliday[]
  'time.holidays.seed'(year: number): { holidays: CompanyHoliday[]; added: number }
  'time.holidays.save'(
    holiday: Omit<CompanyHoliday, 'id' | 'estimate'> & { id?: string | undefined },
  ): CompanyHoliday[]
  /** how many people would have been absent on one that is over, if it had been none */
  'time.holidays.preview'(id: string): { absent: number }
  'time.holidays.remove'(id: string): CompanyHoliday[]
}
