/*
 * Builds the people block of Home from two loads: the brief insights of six months and today's
 * attendance overview. The insights decide the scope, the day and whether attendance is recorded,
 * and that last point chooses between two sets of tiles and charts. `cellsOf` merges both loads
 * into the tiles at the top, and the cards below get the same objects, so they don't ask for them
 * again. Parts that lack their data show a placeholder, so the block fills in step by step.
 */
import { todayBd } from '../../../model/dates'
import type { AttendanceInsights, PeopleInsights } from '../../../model/insights/people-insights'
import type { DayOverview } from '../../../model/time/attendance'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { ChartGrid, ChartSection, MoreLink } from '../../ui/charts/report-layout'
import { RingChart } from '../../ui/charts/ring-chart'
import { SparkBars } from '../../ui/charts/spark-bars'
import { MetricBand, MetricBandSkeleton, type MetricCell } from '../../ui/metric-band'
import { DailyAttendanceChart } from '../daily-attendance-chart'
import { JoinLeaveChart } from '../join-leave-chart'
import { ComingUpCard } from './coming-up-card'
import { LeaveCard } from './leave-card'
import { countRegister } from './register-counts'
import { TodayCard } from './today-card'

/** In per cent; anything below is a worry. */
const LOW_RATE = 85

/** On Home: how somebody's people are doing. */
export function HomePeopleSection() {
  // The role stands in for the scope until the insights are there.
  const { go, role } = useApp()
  const { data: insights, error } = useLoaded(() => rpc('insights.people', { months: 6, brief: true }), [], {
    seenAs: 'home.insights',
  })
  // Undefined both while loading and when attendance isn't recorded. The join and leave chart
  // therefore also takes the first place while loading, and receives undefined insights then.
  const attendance = insights?.attendance
  // Until the insights name their day, the local helper supplies it, so the overview needn't wait
  // for the first load to finish.
  const today = insights?.today ?? todayBd()
  // The scope in the insights wins over the role once it is known. It decides the title and
  // whether the overview is asked for the team.
  const isTeam = insights ? insights.scope === 'team' : role === 'manager'
  // The day and the scope are part of the cache name, so a team's overview is not shown as the
  // company's, nor yesterday's as today's.
  const overview = useLoaded(() => rpc('time.attendance.overview', today, isTeam), [], {
    seenAs: `time.overview.${today}.${isTeam}`,
  })
  // An error hides the block only when there is nothing to show; insights already held stay
  // visible if a later load fails.
  if (!insights && error) return null
  return (
    <ChartSection
      tour="dash-people"
      title={isTeam ? 'Your team' : 'People'}
      desc="Today, the last 30 days and this month"
      action={<MoreLink onClick={() => go('insights')}>People insights</MoreLink>}
    >
      {insights ? (
        <MetricBand cells={cellsOf(insights, overview.data, go)} />
      ) : (
        <MetricBandSkeleton count={4} />
      )}
      <ChartGrid>
        {attendance ? (
          <DailyAttendanceChart
            attendance={{ ...attendance, daily: attendance.daily.filter(isWorked) }}
            title="Attendance, last 30 days"
            desc={ratesText(attendance)}
            emptyText="No working days recorded yet."
            dayText={String}
          />
        ) : (
          <JoinLeaveChart insights={insights} onHome />
        )}
        <TodayCard
          today={today}
          overview={insights && overview.data}
          failed={!overview.data && overview.error !== undefined}
          retry={overview.reload}
          recorded={Boolean(attendance)}
        />
      </ChartGrid>
      <ChartGrid>
        <LeaveCard insights={insights} />
        <ComingUpCard insights={insights} />
      </ChartGrid>
    </ChartSection>
  )
}

/**
 * Takes the date off and keeps a day when at least one of its counts is above 0. A day on which
 * all counts are 0 would otherwise leave an empty gap in the chart.
 */
const isWorked = ({ day: _day, ...counts }: AttendanceInsights['daily'][number]) =>
  Object.values(counts).some(count => count > 0)

/**
 * A null rate means there is no percentage to give, which differs from a rate of 0. A missing
 * on-time rate beside a known attendance rate reads as 0%.
 */
const ratesText = ({ rates }: AttendanceInsights) =>
  rates.attendance === null
    ? 'Working days only'
    : `${rates.attendance}% attendance · ${rates.onTime ?? 0}% on time`

/**
 * Returns four tiles in a fixed number, matching the four placeholders shown while loading. The
 * second depends on whether attendance is recorded, the fourth on whether a rate exists, so a
 * company that records but has no rate yet gets "In today" beside "Average time here".
 */
function cellsOf(
  { scope, kpis, headcount, attendance }: PeopleInsights,
  overview: DayOverview | undefined,
  go: ReturnType<typeof useApp>['go'],
): MetricCell[] {
  // Against last month: 42 after 40 gives "+2 vs last month", 38 after 40 gives "-2". A change of
  // 0 is falsy, so the filter drops it together with its separator.
  const change = kpis.headcount - kpis.headcountPrev
  // Undefined until the overview is there; the tiles of today then have no value, except leave,
  // which falls back to the figure in the insights. The ring is drawn only with somebody working,
  // which avoids dividing by 0.
  const counts = overview && countRegister(overview.counts)
  // Brings "not recorded" and "no rate yet" down to one null, so the last tile has a single case
  // to test. A real 0 stays a number and is shown as a bad rate.
  const rate = attendance?.rates.attendance ?? null
  return [
    {
      label: scope === 'team' ? 'Your team' : 'People',
      value: kpis.headcount,
      sub: [
        `${kpis.joinedThisMonth} joined · ${kpis.leftThisMonth} left this month`,
        change && `${change > 0 ? '+' : ''}${change} vs last month`,
      ]
        .filter(Boolean)
        .join(' · '),
      art: headcount.length > 1 && <SparkBars values={headcount.map(month => month.headcount)} />,
      to: () => go('people.directory'),
    },
    attendance
      ? {
          label: 'In today',
          value: counts?.in,
          sub: counts && `of ${counts.working} working · ${counts.late} late`,
          art: counts && counts.working > 0 && (
            <RingChart value={counts.in / counts.working} size={52} stroke={5} label="Checked in" />
          ),
          to: () => go('time.attendance'),
        }
      : {
          label: 'Working today',
          value: counts?.working,
          sub: 'attendance not recorded',
          // Without recorded attendance the tile opens the day's calendar, as the attendance page
          // has nothing to add to it.
          to: () => go('time.calendar', { view: 'day' }),
        },
    {
      label: 'On leave today',
      value: counts?.away ?? kpis.onLeaveToday,
      sub: kpis.pendingLeave ? `${kpis.pendingLeave} waiting for approval` : 'nothing waiting',
      // Follows the line under the number: with requests waiting it opens those, otherwise the
      // calendar of who is away.
      to: () =>
        kpis.pendingLeave
          ? go('time.leave', { status: 'pending' })
          : go('time.calendar', { view: 'day', only: 'away' }),
    },
    rate === null
      ? {
          label: 'Average time here',
          value: kpis.avgTenure,
          suffix: ' yrs',
          sub: `${kpis.attrition}% left in the last year`,
          to: () => go('insights'),
        }
      : {
          label: 'Attendance, 30 days',
          value: rate,
          suffix: '%',
          sub: attendance?.rates.onTime != null && `${attendance.rates.onTime}% on time`,
          tone: rate < LOW_RATE ? 'bad' : undefined,
          art: (
            <RingChart
              value={rate / 100}
              size={52}
              stroke={5}
              label="Attendance"
              color={rate < LOW_RATE ? statusColor('critical') : seriesColor(0)}
            />
          ),
          to: () => go('insights'),
        },
  ]
}
