/*
 * Shows how many days hiring takes per job and per stage, and how many applicants started, sent
 * and were hired each week. All of it comes from one time object, whose three lists each feed a
 * card's chart and its table. Bars in the first two cards open the applicants behind them through
 * drill; the weekly lines don't. A null median draws a bar of length 0, while the text beside it
 * is made from the null itself.
 */
import { dayMonthShort } from '../../../model/dates'
import type { TimeFigures } from '../../../model/hiring/analytics'
import { plural } from '../../../model/words'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { LineChart } from '../../ui/charts/line-chart'
import { ChartGrid } from '../../ui/charts/report-layout'
import { dayCountText } from '../kit/figure-texts'
import { AnalyticsSection } from './section'
import type { Drill } from './use-analytics'

/** Days after which applicants feel ignored. */
const LONG_WAIT = 3
/**
 * Maps a stage to the applicant status that its bar opens, so waiting for review leads to those
 * with status "submitted". A new stage needs an entry here, or its click has no status to filter
 * by.
 */
const WHERE = { apply: 'started', wait: 'submitted', decide: 'open' }

/** How long people wait for an answer. */
export function SpeedSection({ time, drill }: { time: TimeFigures; drill: Drill }) {
  const { byJob, stages, weekly } = time
  // Only the waiting stage can be long, and only above the limit: a median of 3 is fine, 3.5 is
  // not, and null counts as 0. The result colours the bar and also decides whether the warning
  // below shows. That warning spells out "3 days" as text, so it must change along with LONG_WAIT.
  const isLong = ({ stage, medianDays }: (typeof stages)[number]) =>
    stage === 'wait' && (medianDays ?? 0) > LONG_WAIT
  return (
    <AnalyticsSection id="speed" title="Speed">
      <ChartGrid>
        <ChartCard
          title="Time to hire by job"
          desc="Median days from starting to approval; slowest quarter on the right."
          table={{
            cols: ['Job', 'Hires', 'Median', 'Slowest quarter'],
            rows: byJob.map(({ title, n, median, p75 }) => [
              title,
              n,
              dayCountText(median),
              dayCountText(p75),
            ]),
          }}
        >
          <BarList
            emptyText="No hires in this period."
            rows={byJob.map(({ jobId, title, n, median, p75 }) => ({
              ...{ key: jobId, label: title, sub: plural(n, 'hire'), value: median ?? 0 },
              ...{ display: dayCountText(median), aside: `slowest ${dayCountText(p75)}` },
              // The job id overrides a job chosen on the page, while the page's dates and source
              // still apply. The status narrows the list to approved applicants, in line with the
              // hires that the bar counts.
              onClick: () => drill({ job: jobId, status: 'approved' }),
            }))}
          />
        </ChartCard>
        <ChartCard
          title="Time in each stage"
          desc="Median days. Waiting for review is the part you control."
          table={{
            cols: ['Stage', 'Median days'],
            rows: stages.map(({ label, medianDays }) => [label, medianDays ?? '–']),
          }}
        >
          <BarList
            rows={stages.map(one => ({
              ...{ key: one.stage, label: one.label, value: one.medianDays ?? 0 },
              display: dayCountText(one.medianDays),
              color: isLong(one) ? statusColor('warn') : seriesColor(0),
              // Sends no job, so the list covers whatever job the page has chosen.
              onClick: () => drill({ status: WHERE[one.stage] }),
            }))}
          />
          {stages.some(isLong) && (
            <p className="mt-3 text-sm text-warn">
              First reviews take over 3 days. Applicants start to think they've been ignored.
            </p>
          )}
        </ChartCard>
      </ChartGrid>
      <ChartCard
        title="Week by week"
        desc="Started, sent and hired."
        table={{
          cols: ['Week of', 'Started', 'Sent', 'Hired'],
          rows: weekly.map(({ week, applicants, submitted, hires }) => [week, applicants, submitted, hires]),
        }}
      >
        <LineChart
          labels={weekly.map(({ week }) => dayMonthShort(week))}
          series={[
            { name: 'Started', color: seriesColor(0), values: weekly.map(({ applicants }) => applicants) },
            { name: 'Sent', color: seriesColor(6), values: weekly.map(({ submitted }) => submitted) },
            { name: 'Hired', color: seriesColor(2), values: weekly.map(({ hires }) => hires) },
          ]}
        />
      </ChartCard>
    </AnalyticsSection>
  )
}
