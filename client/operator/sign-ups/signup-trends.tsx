/*
 * Shows four cards on the sign-ups of one period: the count with its pace, the funnel from signing
 * up to activation, where owners heard of the product, and company sizes. The stats bring the
 * numbers and the dates only the wording, so the two must belong to the same period. Counting and
 * sorting the answers happens in the figures helpers, and this code adds labels, shares and
 * colors.
 */
import { todayBd } from '../../../model/dates'
import type { SignupStats } from '../../../model/operator/methods'
import { type DateRange, previousPeriodWord, rangeLabel } from '../../core/date-ranges'
import { AnimatedCount } from '../../ui/animated-number'
import { DitherBand } from '../../ui/backdrop/dither-band'
import { Badge } from '../../ui/badge'
import { BarList } from '../../ui/charts/bar-list'
import { seriesColor } from '../../ui/charts/colors'
import { FunnelBars } from '../../ui/charts/funnel-bars'
import { InfoTip } from '../../ui/info-tip'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { opsDay } from '../formats'
import { PaceSparkline } from './pace-sparkline'
import { heardCounts, paceOf, sizeCounts, UNSAID } from './sign-up-figures'

interface SignupTrendsProps {
  /**
   * Its total covers the period and before is what it is compared with. About has one entry for
   * each answer that is counted in the two lower cards.
   */
  stats: SignupStats
  /**
   * Names the period in the heading and in the comparison; no figure is worked out from it.
   */
  dates: DateRange
  /** companies that wait for approval */
  waiting: number
}

/**
 * Shares are taken of all entries in about, those without an answer included: 3 of 8 reads 38%.
 * They are rounded one by one, so they needn't add up to 100. Without entries there are no rows,
 * so nothing is divided by zero. In the size card, the unsaid row is kept apart because 'people'
 * would make no sense after it.
 */
export const SignupTrends = ({ stats, dates, waiting }: SignupTrendsProps) => (
  <div data-tour="ops-kpis" className="grid grid-cols-1 gap-4 lg:grid-cols-[1.15fr_1fr]">
    <NewCompanies stats={stats} dates={dates} waiting={waiting} />
    <Card className="p-4">
      <CardTitle info="Owner verified: opened VexoKX after proving their email. Activated: invited a teammate, added a lead, or finished the welcome.">
        How far they came
      </CardTitle>
      <FunnelBars
        convLabel="went on"
        stages={[
          { key: 'created', label: 'Signed up', value: stats.total.created },
          { key: 'verified', label: 'Owner verified', value: stats.total.verified },
          { key: 'activated', label: 'Activated', value: stats.total.activated },
        ]}
      />
    </Card>
    <Card className="p-4">
      <CardTitle info="What new owners picked on the company step. Spend where the companies come from.">
        Where they heard about us
      </CardTitle>
      <BarList
        emptyText="Nobody has said yet."
        rows={heardCounts(stats).map(({ value, count }) => ({
          key: value,
          label: value,
          value: count,
          aside: `· ${Math.round((count / stats.about.length) * 100)}%`,
        }))}
      />
    </Card>
    <Card className="p-4">
      <CardTitle info="People at the company, as the owner said on sign-up. Bigger companies are the ones worth a call.">
        Company size
      </CardTitle>
      <BarList
        emptyText="Nobody has said yet."
        rows={sizeCounts(stats).map(({ value, count }) => ({
          key: value,
          label: value === UNSAID ? value : `${value} people`,
          value: count,
          color: ['51-200', '200+'].includes(value)
            ? seriesColor(0)
            : 'color-mix(in srgb, var(--violet) 42%, transparent)',
        }))}
      />
    </Card>
  </div>
)

/**
 * The first card: the total, its change and the pace line. The badge for waiting companies is left
 * out at 0.
 */
function NewCompanies({ stats: { total, before, daily, to }, dates, waiting }: SignupTrendsProps) {
  // 12 after 15 gives -3, which brings its own minus sign, so only a rise needs the plus added in
  // front. No change stays muted and reads 0.
  const change = total.created - before.created
  const label = rangeLabel(dates)
  // The label continues a sentence here, so its first letter is lowered: 'Last 7 days' would
  // become 'last 7 days'. A label that starts with two capitals is taken for an abbreviation and
  // left as it is.
  const phrase = /^[A-Z]{2}/.test(label) ? label : label.charAt(0).toLowerCase() + label.slice(1)
  // The left caption falls back to the end of the period when there are no days, and the right one
  // says 'Today' only if the period ends on the current day.
  return (
    <Card className="relative p-4">
      <div className="absolute inset-y-0 right-0 w-[46%] overflow-hidden">
        <DitherBand width="100%" />
      </div>
      <div className="relative">
        <div className="flex items-start gap-2">
          <CardTitle info="Companies created in the period, by sign-up or by Belvane.">
            New companies, {phrase}
          </CardTitle>
          {waiting > 0 && (
            <Badge tone="warn" className="ml-auto">
              {waiting} waiting for approval
            </Badge>
          )}
        </div>
        <p className="flex items-baseline gap-2">
          <AnimatedCount value={total.created} className="font-semibold text-4xl" />
          <span
            className={mergeClasses(
              'text-compact text-muted',
              change > 0 && 'text-good',
              change < 0 && 'text-bad',
            )}
          >
            {change > 0 && '+'}
            {change} on {previousPeriodWord(dates) || 'the span before'}
          </span>
        </p>
        <PaceSparkline values={paceOf(daily)} />
        <p className="flex justify-between gap-3 text-compact text-muted">
          <span>{opsDay(daily[0]?.day ?? to)}</span>
          <span className="text-center">Pace: new companies in the 7 days to each day</span>
          <span>{to === todayBd() ? 'Today' : opsDay(to)}</span>
        </p>
      </div>
    </Card>
  )
}

/**
 * The heading that the cards here share, with its explanation tucked into a tip beside it.
 */
const CardTitle = ({ info, children }: { info: string; children: React.ReactNode }) => (
  <h3 className="mb-3 flex items-center gap-1 font-medium text-sm">
    {children}
    <InfoTip>{info}</InfoTip>
  </h3>
)
