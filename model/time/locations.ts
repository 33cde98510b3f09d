import type { ReviewEvent, ReviewStatus } from './reviews'
import type { Office } from './settings'
import type { CheckInWhere } from './where'

/** One person's day with where it began and ended. */
export interface LocationRow {
  personId: string
  name: string
  title: string
  day: string
  in: string
  out: string
  onBreak: boolean
  breakMin: number
  workedMin: number
  inWhere: CheckInWhere | null
  outWhere: CheckInWhere | null
  review?: { id: string; status: ReviewStatus } | undefined
  /** of the times that came without a place */
  source?: ReviewEvent['source']
  /** when each began and ended */
  breaks: ReviewEvent[]
}

export interface LocationsAnswer {
  rows: LocationRow[]
  /** whose days the caller may look at */
  people: { personId: string; name: string; title: string; department: string; home: boolean }[]
  offices: Omit<Office, 'id'>[]
  locationOn: boolean
  requirePlaces: ('home' | 'office')[]
  logMonths: number
}

export interface LocationMethods {
  /** a person's id, or empty for everyone */
  'time.locations'(from: string, to: string, person: string): LocationsAnswer
}
