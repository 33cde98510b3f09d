/*
 * Draws a stacked bar per day, split by where people checked in, and gives the chart card the same
 * numbers as a table. Both read from series whose values stand in the order of `days`, so an index
 * means the same day everywhere.
 */
import { shortDay } from '../../../model/dates'
import type { LocationsAnswer } from '../../../model/time/locations'
import { ChartCard } from '../../ui/charts/chart-card'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { DAY_KINDS, dayKinds } from './location-figures'

interface WhereWorkedProps {
  counts: LocationsAnswer['days']
  /**
   * Sets which days are drawn and in what order. A day without an entry in `counts` is drawn as
   * zeros.
   */
  days: string[]
}

export function WhereWorked({ counts: counted, days }: WhereWorkedProps) {
  // Whatever the three places don't explain becomes `unknown`: 10 people with 5 in the office, 3
  // at home and 1 away leave 1.
  const byDay = new Map(
    counted.map(({ day, days: all, office, home, away }) => [
      day,
      { office, home, away, unknown: all - office - home - away },
    ]),
  )
  // A kind that is zero on all days is dropped from the chart and the table alike. Colours belong
  // to the kind, so the others keep theirs.
  const counts = dayKinds
    .map(kind => ({
      name: DAY_KINDS[kind].label,
      color: DAY_KINDS[kind].color,
      values: days.map(day => byDay.get(day)?.[kind] ?? 0),
    }))
    .filter(({ values }) => values.some(Boolean))
  return (
    <ChartCard
      tour="loc-days"
      title="Where people worked"
      desc="People per day, by where they checked in."
      table={{
        cols: ['Day', ...counts.map(({ name }) => name)],
        rows: days.map((day, index) => [
          shortDay(day, true),
          ...counts.map(({ values }) => values[index] ?? 0),
        ]),
      }}
    >
      <StackedBars
        height={300}
        labels={days.map(day => shortDay(day, days.length <= 5))}
        series={counts}
        ticksEvery={days.length > 14 ? 7 : 1}
        emptyText="No check-ins in this period."
      />
    </ChartCard>
  )
}
