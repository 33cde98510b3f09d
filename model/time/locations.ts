import type { Page, PageAsked } from '../page'
import type { accuracyFigures, LocationCounts } from './location-figures'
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
  total: LocationCounts
  /** those on which somebody came */
  days: (LocationCounts & { day: string })[]
  /** none without a position */
  accuracy?: ReturnType<typeof accuracyFigures>
  /** whose days the caller may look at, by name, with the days on which they came */
  people: {
    personId: string
    name: string
    title: string
    department: string
    home: boolean
    counts?: LocationCounts | undefined
  }[]
  offices: Omit<Office, 'id'>[]
  locationOn: boolean
  requirePlaces: ('home' | 'office')[]
}

export interface LocationLogQuery extends PageAsked {
  from: string
  to: string
  /** an id, or empty for everyone */
  person: string
}

/** Where the caller's people are today. */
export interface WhereToday {
  locationOn: boolean
  came: number
  away: number
  atBase: number
  /** checked out somewhere else than they checked in */
  moved: number
}

export interface LocationMethods {
  /** a person's id, or empty for everyone */
  'time.locations'(from: string, to: string, person: string): LocationsAnswer
  /** the latest day first, by name */
  'time.locations.log'(query: LocationLogQuery): Page<LocationRow>
  'time.locations.today'(): WhereToday
}
