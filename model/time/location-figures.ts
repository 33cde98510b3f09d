import { sumOf } from '../numbers'
import { ACTIVE_REVIEWS, type ReviewStatus } from './reviews'
import type { CheckInWhere } from './where'

interface PlacedDay {
  /** times; empty for what didn't happen */
  in?: string
  out?: string
  inWhere: Place | null
  outWhere: Place | null
  /** how many days are the same */
  many?: number
}
type Place = Pick<CheckInWhere, 'at'>

export type DayKind = 'office' | 'home' | 'away' | 'unknown'

/** Where a day was worked. */
export function dayKindOf({ inWhere, outWhere }: Pick<PlacedDay, 'inWhere' | 'outWhere'>): DayKind {
  const at = (inWhere ?? outWhere)?.at
  if (at === 'elsewhere') return 'away'
  return at === 'office' || at === 'home' ? at : 'unknown'
}

/** The places that count: of a check-in and a check-out that happened. */
const placesOf = ({ in: came, out, inWhere, outWhere }: PlacedDay) =>
  [came !== '' && inWhere, out !== '' && outWhere].filter((where): where is Place => Boolean(where))

/** What is counted of a set of days. */
export interface LocationCounts extends PlaceCounts, ReviewCounts {}

interface PlaceCounts {
  days: number
  office: number
  home: number
  away: number
  /** check-ins and outs at home or an office, of those that could be compared with one */
  approved: number
  measured: number
}

interface ReviewCounts {
  /** days with a review, whatever came of it; of these, what waits and what was put on record */
  flagged: number
  open: number
  recorded: number
}

export const countDays = (
  rows: (PlacedDay & { review?: { status: ReviewStatus } | undefined })[],
): LocationCounts => ({
  ...countPlaces(rows),
  ...countReviews(rows.flatMap(({ review }) => review ?? [])),
})

export function countPlaces(days: PlacedDay[]): PlaceCounts {
  const count = (of: (day: PlacedDay) => number) => sumOf(days, day => of(day) * (day.many ?? 1))
  const ofKind = (kind: DayKind) => count(day => Number(dayKindOf(day) === kind))
  const measured = (day: PlacedDay) => placesOf(day).filter(({ at }) => at !== 'unset')
  return {
    days: count(() => 1),
    office: ofKind('office'),
    home: ofKind('home'),
    away: ofKind('away'),
    approved: count(day => measured(day).filter(({ at }) => at !== 'elsewhere').length),
    measured: count(day => measured(day).length),
  }
}

export const countReviews = (reviews: { status: ReviewStatus }[]): ReviewCounts => ({
  flagged: reviews.length,
  open: reviews.filter(({ status }) => ACTIVE_REVIEWS.includes(status)).length,
  recorded: reviews.filter(({ status }) => status === 'recorded').length,
})

export const addCounts = (all: LocationCounts[]) =>
  Object.fromEntries(
    Object.keys(countDays([])).map(key => [key, sumOf(all, counts => counts[key as keyof LocationCounts])]),
  ) as unknown as LocationCounts

/** Nothing without a place to compare with. */
export const approvedPercent = ({ approved, measured }: LocationCounts) =>
  measured ? Math.round((approved / measured) * 100) : undefined

/** Of one day's people, how many were elsewhere and how many only at home or an office; each counts once. */
export function whereabouts(rows: PlacedDay[]) {
  const places = rows.map(row => placesOf(row).map(({ at }) => at))
  const away = places.filter(ofDay => ofDay.includes('elsewhere')).length
  const placed = places.filter(ofDay => ofDay.some(at => at !== 'unset')).length
  return { away, atBase: placed - away }
}

/** Metres up to which each band of accuracies reaches. */
const BANDS = [20, 50, Number.POSITIVE_INFINITY]

/** The typical accuracy, and how many percent of all lie within 20 m, within 50 m and beyond. */
export function accuracyFigures(accuracies: number[]) {
  if (!accuracies.length) return undefined
  const percents = BANDS.map((most, index) => {
    const over = BANDS[index - 1] ?? 0
    return Math.round((accuracies.filter(acc => acc > over && acc <= most).length / accuracies.length) * 100)
  })
  return { typical: median(accuracies), percents }
}

export function median(numbers: number[]) {
  const sorted = numbers.toSorted((one, other) => one - other)
  const middle = sorted.length / 2
  if (!sorted.length) return 0
  if (sorted.length % 2) return sorted[Math.floor(middle)] as number
  return Math.round(((sorted[middle - 1] as number) + (sorted[middle] as number)) / 2)
}
