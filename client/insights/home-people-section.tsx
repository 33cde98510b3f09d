/*
 * Shows on Home how the viewer's people are doing: a band of four numbers over four cards, all fed
 * by a single load of insights. The load is cached for the session under 'home.insights' and runs
 * again when the area is refreshed. While there is no answer the band is a skeleton, and the cards
 * get the undefined value as it is.
 */
import { useReducer } from 'react'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { useAreaRefresh } from '../core/page-areas'
import { rpc } from '../core/rpc'
import { useCachedLoad } from '../core/session-cache'
import { useApp } from '../shell'
import { ChartGrid, ChartSection, MoreLink } from '../ui/charts/report-layout'
import { SparkBars } from '../ui/charts/spark-bars'
import { MetricBand, MetricBandSkeleton, type MetricCell } from '../ui/metric-band'
import { ComingUpCard } from './coming-up-card'
import { JoinLeaveChart } from './join-leave-chart'
import { LeaveCard } from './leave-card'
import { TodayCard } from './today-card'

/** On Home: how somebody's people are doing. */
export function HomePeopleSection() {
  const { go } = useApp()
  // The count itself means nothing: a refresh raises it, and as a dependency of the load below it
  // makes that run again.
  const [tick, refresh] = useReducer((count: number) => count + 1, 0)
  useAreaRefresh(refresh)
  const insights = useCachedLoad<PeopleInsights>(
    'home.insights',
    () => rpc('insights.people', { months: 6 }),
    [tick],
  )
  // Null takes the whole section away, unlike undefined, which draws it with skeletons. It must
  // stay below the hooks, which have to run on every render.
  if (insights === null) return null
  return (
    <ChartSection
      tour="dash-people"
      title={insights?.scope === 'team' ? 'Your team' : 'People'}
      desc="Today and this month"
      action={<MoreLink onClick={() => go('insights')}>People insights</MoreLink>}
    >
      {insights ? <MetricBand cells={cellsOf(insights, go)} /> : <MetricBandSkeleton count={4} />}
      <ChartGrid>
        <JoinLeaveChart insights={insights} />
        <TodayCard insights={insights} />
      </ChartGrid>
      <ChartGrid>
        <LeaveCard insights={insights} />
        <ComingUpCard insights={insights} />
      </ChartGrid>
    </ChartSection>
  )
}

function cellsOf(
  { scope, kpis, headcount }: PeopleInsights,
  go: ReturnType<typeof useApp>['go'],
): MetricCell[] {
  // No change gives 0, which the filter drops from the line below the number. From 10 to 12 reads
  // "+2 vs last month"; a fall brings its own minus.
  const change = kpis.headcount - kpis.headcountPrev
  return [
    {
      label: scope === 'team' ? 'Your team' : 'People',
      value: kpis.headcount,
      sub: [
        `${kpis.joinedThisMonth} joined`,
        `${kpis.leftThisMonth} left this month`,
        change && `${change > 0 ? '+' : ''}${change} vs last month`,
      ]
        .filter(Boolean)
        .join(' · '),
      art: headcount.length > 1 && <SparkBars values={headcount.map(month => month.headcount)} />,
      to: () => go('people.directory'),
    },
    {
      label: 'Working today',
      value: kpis.workingToday,
      sub: 'as planned',
      to: () => go('time.calendar', { view: 'day' }),
    },
    {
      label: 'On leave today',
      value: kpis.onLeaveToday,
      sub: kpis.pendingLeave ? `${kpis.pendingLeave} waiting for approval` : 'nothing waiting',
      // Follows the same test as the text above: with leave waiting it opens the approvals,
      // otherwise today's calendar with those away.
      to: () =>
        kpis.pendingLeave ? go('time.approvals') : go('time.calendar', { view: 'day', only: 'away' }),
    },
    {
      label: 'Average time here',
      value: kpis.avgTenure,
      suffix: ' yrs',
      sub: `${kpis.attrition}% left in the last year`,
      to: () => go('insights'),
    },
  ]
}
