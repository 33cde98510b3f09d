import { RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { periodText } from '../../model/dates'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { useAuth } from '../core/auth'
import { type DateRange, rangeFromPreset } from '../core/date-ranges'
import { rpc } from '../core/rpc'
import { showYearReview, useYearToTell } from '../core/year-review'
import { useApp } from '../shell'
import { Button } from '../ui/button'
import { deltaOf } from '../ui/charts/delta'
import { StatTiles } from '../ui/charts/stat-tiles'
import { DownloadButtons } from '../ui/export/download-buttons'
import { downloadCsv } from '../ui/export/download-csv'
import { exportPdf } from '../ui/export/export-pdf'
import { LinkButton } from '../ui/form/link-button'
import { useAsyncData } from '../ui/form/use-async-data'
import { HScroll } from '../ui/hscroll'
import { Card } from '../ui/layout'
import { Loading } from '../ui/loading'
import { mergeClasses } from '../ui/merge-classes'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'
import { FilterPicker } from '../ui/pickers/filter-picker'
import { EmptyState, ErrorState } from '../ui/states'
import { TONES } from '../ui/tones'
import { ICON_BUTTON, ToolbarRow } from '../ui/toolbar'
import { registerTour } from '../ui/tours'
import { AttendanceSection } from './attendance-section'
import { attendanceSpans } from './attendance-span'
import { findingsOf } from './findings'
import { insightsCsv, insightsTables } from './insights-tables'
import { LeaveSection } from './leave-section'
import { WorkforceSection } from './workforce-section'

registerTour('insights', 'People insights', [
  {
    at: 'in-filters',
    title: 'Filter',
    body: 'Pick the period and a team. Every chart follows.',
    result: 'Hover any chart for detail; the table button shows the numbers.',
  },
  {
    at: 'in-kpis',
    title: 'The numbers that matter',
    body: 'Headcount, attendance, punctuality, attrition and tenure, then what needs action. Click a tile to open the page behind it.',
    result: 'What stands out puts the findings in plain words.',
  },
])

const PERIODS = [3, 6, 12, 24]

/** The company's people in numbers, or for managers those of their team. */
export function InsightsPage() {
  const { role } = useApp()
  const manages = useAuth()?.boot.time?.manages
  if (role !== 'manager' || manages !== false) return <Dashboard />
  return (
    <Page>
      <PageHeader title="People insights" />
      <EmptyState title="No team yet" body="Your team's numbers show here once someone reports to you." />
    </Page>
  )
}

function Dashboard() {
  const [months, setMonths] = useState(12)
  const [team, setTeam] = useState('')
  const [dates, setDates] = useState(() => rangeFromPreset('30d'))
  const { data, error, reload } = useAsyncData(
    async () => ({
      months,
      team,
      dates,
      insights: await rpc('insights.people', questionOf(months, team, dates)),
    }),
    [months, team, dates],
  )
  const { insights } = data ?? {}
  const spans = insights?.attendance && attendanceSpans(insights.attendance, data?.dates ?? dates)
  const hasYear = useYearToTell()
  // the answer on screen may still be that of the choice before
  const isStale = Boolean(data) && (data?.months !== months || data.team !== team || data.dates !== dates)
  return (
    <Page width="dash">
      <PageHeader
        title="People insights"
        desc={
          insights?.scope === 'team'
            ? 'Your team, across people, attendance and leave.'
            : 'Your whole company, across people, attendance and leave.'
        }
        actions={
          hasYear && (
            <Button variant="outline" onClick={showYearReview}>
              Year in review
            </Button>
          )
        }
      />
      <div data-tour="in-filters" className="sticky top-0 z-10 -mx-2 mb-5 bg-background px-2 py-2">
        <ToolbarRow
          end={
            <>
              <button
                type="button"
                title="Refresh"
                aria-label="Refresh"
                className={ICON_BUTTON}
                onClick={reload}
              >
                <RefreshCw className={mergeClasses(isStale && !error && 'animate-spin')} />
              </button>
              {data && (
                <DownloadButtons
                  label="Download the numbers as CSV"
                  onClick={() =>
                    downloadCsv(
                      `people-insights-${data.insights.today}`,
                      insightsCsv(data.insights, spans?.people),
                    )
                  }
                  pdf={() =>
                    exportPdf('insights.people', insightsTables(data.insights), {
                      period: periodText(data.insights.today),
                      subtitle: data.team && `Team: ${data.team}`,
                    })
                  }
                />
              )}
            </>
          }
        >
          <FilterPicker
            label="Period"
            value={String(months)}
            onChange={id => setMonths(Number(id))}
            options={PERIODS.map(count => ({ id: String(count), label: `${count} months` }))}
          />
          <FilterPicker
            label="Team"
            value={team}
            onChange={setTeam}
            options={[
              { id: '', label: 'Everyone' },
              ...(insights?.teams ?? []).map(name => ({ id: name, label: name })),
            ]}
          />
        </ToolbarRow>
      </div>
      {error && <ErrorState compact={Boolean(data)} error={error} retry={reload} />}
      {!data && !error && <Loading label="Working out the numbers" />}
      {insights && (
        <div
          aria-busy={isStale}
          className={mergeClasses('transition-opacity *:scroll-mt-16', isStale && 'opacity-60')}
        >
          <JumpTo sections={SECTIONS.filter(([id]) => id !== 'i-attendance' || spans)} />
          <Overview insights={insights} spans={spans} />
          <WorkforceSection insights={insights} />
          {insights.attendance && spans && (
            <AttendanceSection
              attendance={insights.attendance}
              spans={spans}
              dates={dates}
              isStale={isStale}
              onDates={setDates}
            />
          )}
          <LeaveSection insights={insights} />
        </div>
      )}
    </Page>
  )
}

const SECTIONS = [
  ['i-overview', 'Overview'],
  ['i-workforce', 'Workforce'],
  ['i-attendance', 'Attendance'],
  ['i-leave', 'Leave'],
] as const

const JumpTo = ({ sections }: { sections: readonly (typeof SECTIONS)[number][] }) => (
  <HScroll as="nav" aria-label="Jump to" className="mb-5 flex items-center gap-4 text-sm">
    <span aria-hidden="true" className="shrink-0 text-muted">
      Jump to
    </span>
    {sections.map(([id, label]) => (
      <LinkButton
        key={id}
        onClick={() => document.getElementById(id)?.scrollIntoView({ behavior: 'smooth' })}
      >
        {label}
      </LinkButton>
    ))}
  </HScroll>
)

const LEAST_ATTENDANCE = 90

/** The last 30 days of attendance need no asking. */
const questionOf = (months: number, team: string, { preset, from, to }: DateRange) => ({
  months,
  team,
  ...(preset !== '30d' && { att: { from, to } }),
})

interface OverviewProps {
  insights: PeopleInsights
  spans?: ReturnType<typeof attendanceSpans> | undefined
}

function Overview({ insights, spans }: OverviewProps) {
  const { go } = useApp()
  const { kpis, headcount, attendance } = insights
  const { attendance: rate = null, onTime = null } = attendance?.rates ?? {}
  return (
    <div id="i-overview" data-tour="in-kpis" className="grid gap-5">
      <StatTiles
        items={[
          {
            label: 'People',
            value: kpis.headcount,
            info: 'Everybody who works here today. Guests and people who are still joining are not counted.',
            delta: deltaOf(kpis.headcount, kpis.headcountPrev, { vs: 'last month' }),
            spark: headcount.map(month => month.headcount),
            sub: `${kpis.joinedThisMonth} joined, ${kpis.leftThisMonth} left this month`,
            onClick: () => go('people.directory'),
          },
          {
            label: 'Attendance',
            value: rate === null ? '–' : `${rate}%`,
            info: `Working days people came in, ${spans?.days ?? 'last 30 days'}. Half days count as half. On time: inside the grace minutes.`,
            tone: rate !== null && rate < LEAST_ATTENDANCE ? 'warn' : undefined,
            sub: onTime !== null && `${onTime}% on time`,
            onClick: () => go('time.attendance'),
          },
          {
            label: 'Attrition',
            value: `${kpis.attrition}%`,
            info: 'People who left in the last 12 months, over the average headcount.',
            tone: kpis.attrition >= 20 ? 'bad' : kpis.attrition >= 10 ? 'warn' : undefined,
            sub: `average tenure ${kpis.avgTenure} yrs`,
          },
          {
            label: 'Leave waiting',
            value: kpis.pendingLeave,
            tone: kpis.pendingLeave ? 'warn' : undefined,
            onClick: () => go('time.approvals'),
          },
        ]}
      />
      <Card className="p-5">
        <h2 className="mb-4 font-semibold text-base">What stands out</h2>
        <ul className="grid gap-x-8 gap-y-4 lg:grid-cols-2">
          {findingsOf(insights, spans?.people).map(({ tone, icon: Icon, text }, place) => (
            <li key={place} className="flex items-start gap-3 text-sm">
              <span
                className={mergeClasses('grid size-8 shrink-0 place-items-center rounded-md', TONES[tone])}
              >
                <Icon className="size-4" aria-hidden="true" />
              </span>
              <span className="pt-1.5">{text}</span>
            </li>
          ))}
        </ul>
      </Card>
    </div>
  )
}
