import type { IncentiveHome } from '../../../model/incentives/methods'
import { sumOf } from '../../../model/numbers'
import { OTHER_COLOR, spreadColor } from '../../ui/charts/colors'
import type { ChartSeries } from '../../ui/charts/series'

/** So many have a colour of their own; the rest are drawn together. */
const NAMED = 4

/** What the months paid out, by those who earned most in them. */
export function trendSeries({
  trend,
  trendNames,
}: Pick<IncentiveHome, 'trend' | 'trendNames'>): ChartSeries[] {
  const people = ranked(trend.map(month => month.people))
  if (!people.length)
    return [{ name: 'Total', color: spreadColor(0), values: trend.map(({ total }) => total) }]
  const seriesOf = (name: string, color: string, ids: string[]): ChartSeries => ({
    name,
    color,
    values: trend.map(({ people }) => sumOf(ids, id => atLeastNothing(people[id]))),
  })
  const others = people.slice(NAMED)
  return [
    ...people.slice(0, NAMED).map((id, place) => seriesOf(trendNames[id] ?? '', spreadColor(place), [id])),
    ...(others.length ? [seriesOf('Others', OTHER_COLOR, others)] : []),
  ]
}

/** The schemes that a month's earnings are split by, and how much of each person's came from which. */
export function schemeSplit({ byScheme, names }: Pick<IncentiveHome, 'byScheme' | 'names'>) {
  const schemes = ranked([byScheme])
  const [named, others] = [schemes.slice(0, NAMED), schemes.slice(NAMED)]
  return {
    schemes,
    segments: [
      ...named.map((id, place) => ({ name: names[id] ?? '', color: spreadColor(place) })),
      ...(others.length ? [{ name: 'Other schemes', color: OTHER_COLOR }] : []),
    ],
    partsOf: (earned: Record<string, number>) => [
      ...named.map(id => atLeastNothing(earned[id])),
      ...(others.length ? [atLeastNothing(sumOf(others, id => earned[id] ?? 0))] : []),
    ],
  }
}

/** Everything that has an amount in one of the records, the highest sum first. */
function ranked(records: Record<string, number>[]) {
  const sums = new Map<string, number>()
  for (const record of records)
    for (const [id, amount] of Object.entries(record)) sums.set(id, (sums.get(id) ?? 0) + amount)
  return [...sums].sort(([, one], [, other]) => other - one).map(([id]) => id)
}

/** What is less than nothing has no bar. */
const atLeastNothing = (amount = 0) => Math.max(0, amount)
