/** How a company keeps its time. */
export interface TimeSettings {
  /** closed weekdays, 0 is Sunday */
  weeklyOff: number[]
  /** what was closed before, oldest first: each until its last day */
  formerWeeks?: { to: string; weeklyOff: number[] }[]
  /** whose public holidays and usual kinds of leave apply */
  country: string
  /** people check in and out; off, nobody is ever absent */
  attendanceOn: boolean
  /** the moments at which that was switched on, oldest first */
  switchedOn?: string[]
  /** days before it never count; empty while nothing counts yet */
  attendanceFrom: string
  overtimeOn: boolean
  /** so many lates cost a day's pay; 0 is never */
  latesPerDay: number
  /** reviews of check-ins ask the person to explain */
  autoAsk: boolean
  autoAskLocation: boolean
  /** somebody's and a pattern's first 7 days open no reviews */
  settlingIn: boolean
  /** everyone sees the whole company's schedule, not just their team */
  scheduleAll: boolean
  /** colleagues see leave that waits for an answer, as "Away, not confirmed" */
  schedulePendingToPeers: boolean
  setupDone: boolean
  /** check-ins carry a position */
  locationOn: boolean
  /** places that everyone sets before their first check-in */
  requirePlaces: ('home' | 'office')[]
  /** who answers for a change of home or office */
  homeApprovers: 'owners' | 'managers'
  /** an approximate position will do for checking out and breaks */
  approxOk: boolean
  offices: Office[]
  locationLogMonths: number
}

export interface Office {
  id: string
  name: string
  lat: number
  lng: number
  /** metres around the point that still count as the office */
  radius: number
}

/** What an office is before its first save. */
export type NewOffice = Omit<Office, 'id'> & { id?: string | undefined }

export type TimeSettingsPatch = Partial<
  Omit<TimeSettings, 'locationOn' | 'offices' | 'formerWeeks' | 'switchedOn'>
> & {
  offices?: NewOffice[] | undefined
}

export const MOST_OFFICES = 10

/** Settings that only an owner changes. */
export const OWNERS_SETTINGS = [
  'attendanceFrom',
  'scheduleAll',
  'schedulePendingToPeers',
  'requirePlaces',
  'homeApprovers',
  'approxOk',
] as const satisfies (keyof TimeSettings)[]
