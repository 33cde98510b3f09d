import { addDays, dayMonthShort } from '../../../model/dates'
import type { AdSpendLine, AdSpendList } from '../../../model/leads/ad-spend'
import { sumOf } from '../../../model/numbers'
import type { DateRange } from '../../core/date-ranges'
import { OTHER_COLOR, seriesColor } from '../../ui/charts/colors'
import type { ChartSeries } from '../../ui/charts/series'

export interface SpendWeek {
  /** its first day */
  week: string
  lines: AdSpendLine[]
  total: number
}

interface View extends DateRange {
  /** empty for all of them */
  source: string
}

/** The weeks of which any day lies in the view, the newest first. */
export function weeksIn(rows: AdSpendLine[], { preset, from, to, source }: View): SpendWeek[] {
  const isIn = (week: string) => preset === 'all' || (week <= to && addDays(week, 6) >= from)
  const weeks = new Map<string, AdSpendLine[]>()
  for (const line of rows)
    if (isIn(line.week) && (!source || line.source === source))
      weeks.set(line.week, [...(weeks.get(line.week) ?? []), line])
  return [...weeks]
    .map(([week, lines]) => ({ week, lines, total: spentIn(lines) }))
    .sort((one, other) => (one.week < other.week ? 1 : -1))
}

const spentIn = (lines: AdSpendLine[]) => sumOf(lines, ({ spend }) => spend)

/** In the weeks of which the spend is known. */
export function cameIn({ came }: Pick<AdSpendList, 'came'>, weeks: SpendWeek[]) {
  const shown = came.filter(({ week }) => weeks.some(one => one.week === week))
  return {
    leads: sumOf(shown, ({ leads }) => leads),
    customers: sumOf(shown, ({ customers }) => customers),
  }
}

const MOST_SERIES = 4
/** A source as well, which joins the others where they share a series. */
const OTHER = 'Other'

/** What was spent by source, the largest first. */
export function sourcesOf(weeks: SpendWeek[]) {
  const totals = new Map<string, number>()
  for (const { lines } of weeks)
    for (const { source, spend } of lines) totals.set(source, (totals.get(source) ?? 0) + spend)
  return [...totals]
    .map(([source, total]) => ({ source, total }))
    .sort((one, other) => other.total - one.total)
}

/** One series for each of the largest sources and one for all others, the oldest week first. */
export function seriesOf(weeks: SpendWeek[]): ChartSeries[] {
  const sources = sourcesOf(weeks).map(({ source }) => source)
  const largest =
    sources.length > MOST_SERIES ? sources.filter(source => source !== OTHER).slice(0, MOST_SERIES) : sources
  const inOrder = weeks.toReversed()
  const values = (belongs: (source: string) => boolean) =>
    inOrder.map(({ lines }) => spentIn(lines.filter(({ source }) => belongs(source))))
  const others = values(source => !largest.includes(source))
  return [
    ...largest.map((name, place) => ({
      ...{ name, color: seriesColor(place) },
      values: values(source => source === name),
    })),
    ...(others.some(Boolean) ? [{ name: OTHER, color: OTHER_COLOR, values: others }] : []),
  ]
}

/** "19 Dec – 24 Dec": its working days. */
export const weekSpan = (week: string, { lastWork }: AdSpendList['week']) =>
  `${dayMonthShort(week)} – ${dayMonthShort(addDays(week, lastWork))}`
