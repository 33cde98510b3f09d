import { shortDay } from '../../../model/dates'
import type { LocationRow } from '../../../model/time/locations'
import { ACTIVE_REVIEWS } from '../../../model/time/reviews'
import { type MapPoint, pinKindOf } from '../../ui/map/group-points'

/** Where a day was worked, in the order of charts. */
export const DAY_KINDS = {
  office: { label: 'Office', color: 'var(--c7)' },
  home: { label: 'Home', color: 'var(--c1)' },
  away: { label: 'Elsewhere', color: 'var(--st-warn)' },
  unknown: { label: 'No location', color: 'var(--st-neutral)' },
}
type DayKind = keyof typeof DAY_KINDS
export const dayKinds = Object.keys(DAY_KINDS) as DayKind[]

export function dayKindOf({ inWhere, outWhere }: LocationRow): DayKind {
  const where = inWhere ?? outWhere
  const kind = where && pinKindOf(where)
  return kind && kind !== 'unset' ? kind : 'unknown'
}

const rowKeyOf = ({ personId, day }: LocationRow) => `${personId}|${day}`

/** The places that count: of check-ins and check-outs that happened. */
const countedPlaces = (rows: LocationRow[]) =>
  rows.flatMap(row =>
    [row.in && row.inWhere, row.out && row.outWhere].filter(where => where !== null && where !== ''),
  )

/** Of one day's people, how many were elsewhere and how many only at home or an office; each counts once. */
export function whereabouts(rows: LocationRow[]) {
  const placesOf = rows.map(row => countedPlaces([row]).map(({ at }) => at))
  const away = placesOf.filter(places => places.includes('elsewhere')).length
  const placed = placesOf.filter(places => places.some(at => at !== 'unset')).length
  return { away, atBase: placed - away }
}

/** How many check-ins and outs were at home or an office; a place can only be compared once one is set. */
export function approvedShare(rows: LocationRow[]) {
  const measured = countedPlaces(rows).filter(({ at }) => at !== 'unset')
  const approved = measured.filter(({ at }) => at !== 'elsewhere').length
  return {
    approved,
    measured: measured.length,
    percent: measured.length ? Math.round((approved / measured.length) * 100) : undefined,
  }
}

export const shareTone = (percent: number | undefined) =>
  percent === undefined ? undefined : percent >= 90 ? 'good' : percent >= 70 ? 'warn' : 'bad'

export const isOpenFlag = ({ review }: LocationRow) =>
  Boolean(review && ACTIVE_REVIEWS.includes(review.status))

/** The accuracies reported, in metres. */
export const accuraciesOf = (rows: LocationRow[]) =>
  countedPlaces(rows)
    .map(({ acc }) => acc)
    .filter(acc => acc > 0)

export function median(numbers: number[]) {
  const sorted = numbers.toSorted((one, other) => one - other)
  const middle = sorted.length / 2
  if (!sorted.length) return 0
  if (sorted.length % 2) return sorted[Math.floor(middle)] as number
  return Math.round(((sorted[middle - 1] as number) + (sorted[middle] as number)) / 2)
}

export function mapPointsOf(
  rows: LocationRow[],
  labelOf: (row: LocationRow, side: 'in' | 'out', time: string) => string,
) {
  return rows.flatMap(row =>
    (['in', 'out'] as const).flatMap((side): MapPoint[] => {
      const w = side === 'in' ? row.inWhere : row.outWhere
      if (!w) return []
      const { personId, name, day } = row
      const rowKey = rowKeyOf(row)
      const time = row[side]
      return [
        {
          key: `${rowKey}|${side}`,
          rowKey,
          personId,
          name,
          side,
          time,
          day,
          w,
          kind: pinKindOf(w),
          label: labelOf(row, side, time),
        },
      ]
    }),
  )
}

export const pointLabel = ({ name, day }: LocationRow, side: string, time: string) =>
  `${name} · ${side} ${time} · ${shortDay(day, true)}`
