/*
 * Shows which devices applicants start on and at what day and hour they do so. Both charts come
 * from the same applicant figures, and each carries its numbers as a table too. Clicking a device
 * or a filled hour calls drill with a matching filter, which opens the applicants behind it.
 * minutesText words the finishing times and is exported for use elsewhere.
 */
import { WEEKDAY_ABBR } from '../../../model/dates'
import type { ApplicantFigures } from '../../../model/hiring/analytics'
import { percentOf, sumOf, toTenth } from '../../../model/numbers'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { spreadColor } from '../../ui/charts/colors'
import { Heatmap } from '../../ui/charts/heatmap'
import { AnalyticsSection } from './section'
import type { Drill } from './use-analytics'

/**
 * A device key that isn't listed here is shown as it is.
 */
const DEVICES: Record<string, string> = {
  ...{ android: 'Android', ios: 'iPhone', desktop: 'Computer', tablet: 'Tablet', unknown: 'Not known' },
}
/**
 * Each hour's position is also its index in a heatmap row, so the order must stay 0 to 23.
 */
const HOURS = Array.from({ length: 24 }, (_, hour) => String(hour))

/** On what people apply, and when. */
export function ApplicantsSection({ applicants, drill }: { applicants: ApplicantFigures; drill: Drill }) {
  // The heatmap is read by weekday, in the order of WEEKDAY_ABBR, and then by hour. A click sends
  // these two indexes as text, and a cell with a count of 0 or none opens nothing.
  const { devices, completionMinutes, heatmap } = applicants
  // The whole for the percentages: a device with 3 of 12 starts shows 25%.
  const started = sumOf(devices, ({ n }) => n)
  return (
    <AnalyticsSection id="applicants" title="Applicants and devices">
      <ChartCard
        title="Devices"
        desc={`Typical time to finish: ${minutesText(completionMinutes.median)} (slowest quarter ${minutesText(completionMinutes.p75)}).`}
        table={{ cols: ['Device', 'Started'], rows: devices.map(({ device, n }) => [device, n]) }}
      >
        <BarList
          emptyText="No applicants yet."
          rows={devices.map(({ device, n }, at) => ({
            ...{ key: device, label: DEVICES[device] ?? device, value: n },
            color: spreadColor(at),
            aside: `${percentOf(n, started)}%`,
            onClick: () => drill({ device }),
          }))}
        />
      </ChartCard>
      <ChartCard
        title="When they apply"
        desc="Day and hour they start, Dhaka time."
        table={{
          cols: ['Day', ...HOURS.map(hour => `${hour}h`)],
          rows: WEEKDAY_ABBR.map((day, at) => [day, ...(heatmap[at] ?? [])]),
        }}
      >
        <Heatmap
          title="Applications started by day and hour"
          rows={WEEKDAY_ABBR}
          cols={HOURS}
          values={heatmap}
          fmtCell={count => `${count} started`}
          onPick={(dow, hour) => heatmap[dow]?.[hour] && drill({ dow: String(dow), hour: String(hour) })}
        />
      </ChartCard>
    </AnalyticsSection>
  )
}

/** "25 min", "1.5 h" */
export function minutesText(minutes: number | null) {
  if (minutes === null) return '–'
  // The limit is checked before rounding: 90 gives "1.5 h", but 89.6 gives "90 min".
  return minutes >= 90 ? `${toTenth(minutes / 60)} h` : `${Math.round(minutes)} min`
}
