/*
 * Holds the words and colours for kinds of day and turns rows into points for the map. A row
 * yields up to two points, one per side, which share a row key so that picking a day covers both.
 */
import { shortDay } from '../../../model/dates'
import type { DayKind } from '../../../model/time/location-figures'
import type { LocationRow } from '../../../model/time/locations'
import { onClock } from '../../core/own-clock'
import { type MapPoint, pinKindOf } from '../../ui/map/group-points'

/** Where a day was worked, in the order of charts. */
export const DAY_KINDS: Record<DayKind, { label: string; color: string }> = {
  office: { label: 'Office', color: 'var(--c7)' },
  home: { label: 'Home', color: 'var(--c1)' },
  away: { label: 'Elsewhere', color: 'var(--st-warn)' },
  unknown: { label: 'No location', color: 'var(--st-neutral)' },
}
/**
 * String keys keep the order they were written in, so moving an entry above reorders this list
 * too.
 */
export const dayKinds = Object.keys(DAY_KINDS) as DayKind[]

const rowKeyOf = ({ personId, day }: LocationRow) => `${personId}|${day}`

/**
 * 90 is good, 89 a warning and 69 bad; an unmeasured share gets no tone.
 */
export const shareTone = (percent: number | undefined) =>
  percent === undefined ? undefined : percent >= 90 ? 'good' : percent >= 70 ? 'warn' : 'bad'

export function mapPointsOf(
  rows: LocationRow[],
  labelOf: (row: LocationRow, side: 'in' | 'out', time: string) => string,
) {
  return rows.flatMap(row =>
    (['in', 'out'] as const).flatMap((side): MapPoint[] => {
      const w = side === 'in' ? row.inWhere : row.outWhere
      // A side without a position gives no point, so a day may have none.
      if (!w) return []
      const { personId, name, day } = row
      const rowKey = rowKeyOf(row)
      const time = onClock(row[side])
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
