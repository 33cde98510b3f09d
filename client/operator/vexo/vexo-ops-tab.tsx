/*
 * Draws the operator's page on assistant use, with one hook as the source of everything shown.
 * SpendHead, OpsFilters and PlatformSettings receive that hook's whole state, while the tiles and
 * charts get plain values derived here from the report and the shown view. During a reload the old
 * figures stay in place, dimmed and marked busy, instead of giving way to a spinner.
 */
import { Suspense } from 'react'
import { ModelCosts, RecentQuestions } from '../../assistant'
import { rangeLabel } from '../../core/date-ranges'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { Loading } from '../../ui/loading'
import { mergeClasses } from '../../ui/merge-classes'
import { ErrorState } from '../../ui/states'
import { CompaniesChart, PeopleChart } from './most-charts'
import { OpsFilters } from './ops-filters'
import { opsTiles, scopeOf } from './ops-tiles'
import { PlatformSettings } from './platform-settings'
import { RecentErrors } from './recent-errors'
import { SpendHead } from './spend-head'
import { SpendOverTime } from './spend-over-time'
import { useVexoOps } from './use-vexo-ops'

/** How the assistant is used in all companies, what it costs, and what holds for each of them. */
export function VexoOpsTab() {
  const state = useVexoOps()
  const { report, draft, error, reload, shownView, isLoading } = state
  // An error takes over the page only while the report or the draft is absent. Once both exist,
  // the page stays up.
  if (!report || !draft) return error ? <ErrorState error={error} retry={reload} /> : <Loading />
  const span = rangeLabel(shownView.dates)
  const scope = scopeOf(report, shownView)
  // Either one model in the report or a month above 0 USD turns the cost charts on: no models with
  // 0.4 USD shows them, no models with 0 USD hides them. A draft without research counts as 0
  // searches.
  const chart = {
    report,
    span,
    scope,
    costs: report.models.length > 0 || report.month.usd > 0,
    mostSearches: draft.research?.monthly ?? 0,
  }
  return (
    <Suspense fallback={<Loading />}>
      <div className="space-y-6">
        <SpendHead state={state} report={report} draft={draft} />
        <OpsFilters state={state} companies={report.all} />
        <div
          aria-busy={isLoading}
          className={mergeClasses('space-y-4 transition-opacity', isLoading && 'opacity-60')}
        >
          <StatTiles items={opsTiles(chart)} />
          {chart.costs && <SpendOverTime {...chart} dates={shownView.dates} />}
          {chart.costs && <ModelCosts data={report.byModel} scope="all" />}
          <div className="grid items-start gap-4 lg:grid-cols-2">
            <CompaniesChart {...chart} />
            <PeopleChart {...chart} />
          </div>
          <RecentQuestions rows={report.recent} company desc={`${span}, ${scope}, newest first`} />
        </div>
        <PlatformSettings state={state} report={report} draft={draft} />
        {report.errors.length > 0 && <RecentErrors errors={report.errors} />}
      </div>
    </Suspense>
  )
}
