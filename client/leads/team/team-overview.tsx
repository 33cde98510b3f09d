/*
 * Shows one period of the team's selling as key figures, charts and a list of people, with
 * downloads of the same rows. Figures come from useFigures, useTeamRows joins them with the leads
 * already loaded, and the parts below receive the results as props. While figures for a newly
 * picked range load, the old ones stay on screen, so the parts below and the downloads take
 * `shown`, the range those figures belong to, not the `range` asked for. Until the first figures
 * arrive, or when they fail to, NotLoaded stands in their place with a retry.
 */
import { Timer } from 'lucide-react'
import type { ReactNode } from 'react'
import { minutesText } from '../../../model/durations'
import type { LeadsFigures } from '../../../model/leads/figures'
import { isOverdue } from '../../../model/leads/lead'
import { percentOf, shortNumber } from '../../../model/numbers'
import { useApp } from '../../core/app-context'
import { nowBd } from '../../core/bd-clock'
import { type DateRange, previousPeriodWord } from '../../core/date-ranges'
import { ChartGrid } from '../../ui/charts/report-layout'
import { RingChart } from '../../ui/charts/ring-chart'
import { SparkBars } from '../../ui/charts/spark-bars'
import { StatCard } from '../../ui/charts/stat-card'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { NotLoaded } from '../../ui/not-loaded'
import { PageHeader } from '../../ui/page-header'
import { useLeads } from '../data/leads-data'
import { TeamCharts } from './team-charts'
import { ClosedReasons, JourneyNow, LeadSources, MeetingsAndSales, WhoCalls } from './team-insights'
import { TeamPeople } from './team-people'
import { teamTable } from './team-table'
import { useFigures } from './use-figures'
import { useTeamRows } from './use-team-rows'

interface TeamOverviewProps {
  range: DateRange
  period: ReactNode
  onOpen(person: string): void
}

/** The whole sales team in one period. */
export function TeamOverview({ range, period, onOpen }: TeamOverviewProps) {
  const { figures, shown, error, reload } = useFigures(range)
  // Rows are an empty list until figures exist, so the hooks run in the same order on every render
  // and nothing below needs its own check.
  const rows = useTeamRows(figures)
  const { from, to } = shown
  // Built on click, not on render, so both downloads hold the rows on screen at that moment.
  // `selling` is optional here because the buttons are drawn before the first figures arrive.
  const table = () => teamTable(rows, figures?.selling)
  return (
    <>
      <PageHeader
        title="Team"
        desc="Calls, late work and the journey, person by person."
        actions={
          <>
            {period}
            <span data-tour="team-download">
              <DownloadButtons
                onClick={() => downloadCsv(`team-${from}-${to}`, table())}
                pdf={() => exportPdf('leads.team', table(), { from, to })}
              />
            </span>
          </>
        }
      />
      {figures ? (
        <div className="grid gap-5 *:min-w-0 *:mt-0!">
          <KeyFigures figures={figures} range={shown} />
          <TeamCharts figures={figures} range={shown} />
          <ChartGrid>
            <JourneyNow paying={figures.customers.paying} />
            <WhoCalls rows={rows} range={shown} onOpen={onOpen} />
          </ChartGrid>
          <ChartGrid cols={3}>
            <LeadSources figures={figures} range={shown} />
            <ClosedReasons figures={figures} range={shown} />
            <MeetingsAndSales figures={figures} range={shown} />
          </ChartGrid>
          <TeamPeople rows={rows} onOpen={onOpen} />
        </div>
      ) : (
        <NotLoaded rows={8} label="Working out the numbers" error={error} retry={reload} />
      )}
    </>
  )
}

/**
 * Mixes two time frames: calls, pick-ups and the first call come from the period's figures, while
 * the overdue card counts the loaded leads against the present moment. Changing the range
 * therefore leaves the overdue number alone.
 */
function KeyFigures({ figures, range }: { figures: LeadsFigures; range: DateRange }) {
  const { go } = useApp()
  const { leads } = useLeads()
  const { days, total, answered, totalBefore, firstCall } = figures
  // also of those whose seller left the team
  const late = leads.filter(lead => isOverdue(lead, nowBd())).length
  // The base for the overdue share: with 3 late among 12 open the card says 25% and the ring is
  // filled to 0.25. With nothing open the ring gets 0, as 0 / 0 would give NaN.
  const open = leads.filter(({ closed }) => !closed).length
  // Two parts of the calls card depend on the range: all time has no earlier period, so the
  // comparison is left out, and bars are drawn only for more than one day, since a single bar
  // compares with nothing.
  return (
    <div data-tour="team-kpis" className="grid grid-cols-2 gap-3 sm:gap-4 xl:grid-cols-4">
      <StatCard
        label="Calls"
        value={shortNumber(total)}
        sub={range.preset !== 'all' && changeText(total, totalBefore, previousPeriodWord(range))}
        art={days.length > 1 && <SparkBars values={days.map(({ reached, missed }) => reached + missed)} />}
      />
      <StatCard
        label="Picked up"
        value={`${percentOf(answered, total)}%`}
        sub={`${answered} of ${total} calls answered`}
        art={<RingChart value={total ? answered / total : 0} size={52} stroke={5} label="Picked up" />}
      />
      <StatCard
        label="First call"
        value={minutesText(firstCall)}
        sub="Typical time to the first call. Aim for under 5 min."
        art={<Timer aria-hidden="true" className="size-7 text-faint" />}
      />
      <StatCard
        label="Overdue now"
        value={late}
        tone={late > 0 ? 'bad' : undefined}
        sub={`${percentOf(late, open)}% of open leads`}
        art={
          <RingChart
            value={open ? late / open : 0}
            size={52}
            stroke={5}
            label={`${percentOf(late, open)}% of open leads are overdue`}
          />
        }
        onClick={() => go('leads.journey')}
      />
    </div>
  )
}

/**
 * Gives the difference in calls, not a percentage, so a period before with 0 calls needs no
 * special case: 12 now against 15 before reads "▼ −3 vs …", and 4 against 0 reads "▲ +4 vs …". The
 * sign is written by hand, so each branch subtracts the smaller number from the larger.
 */
function changeText(now: number, before: number, than: string) {
  if (now === before) return `Same as ${than}`
  return now > before ? `▲ +${now - before} vs ${than}` : `▼ −${before - now} vs ${than}`
}
