/*
 * Sets the usage filters above the tiles and charts that follow them. Tiles and charts get the
 * view that the figures were loaded for, not the one just picked, so dates and numbers agree while
 * new figures are on their way. Without costs, the spend chart and the recent questions are left
 * out and a note says why.
 */
import { rangeLabel } from '../../core/date-ranges'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { mergeClasses } from '../../ui/merge-classes'
import { ErrorState } from '../../ui/states'
import { LevelsChart, PeopleChart } from './people-charts'
import { RecentQuestions } from './recent-questions'
import type { SectionProps } from './section-props'
import { SpendChart } from './spend-chart'
import { UsageFilters } from './usage-filters'
import { usageTiles } from './usage-texts'

/** Who used it in the picked days, and for how much where it costs something. */
export function UsageSection({ state, answer, costs }: SectionProps & { costs: boolean }) {
  const { usage, company } = answer
  // Stale figures stay on screen, dimmed and marked busy, instead of giving way to an empty page.
  // The error shows only beside stale figures, and its retry loads the picked view again.
  const { shownView, isStale, error, reload } = state
  const chart = { usage, view: shownView, costs }
  return (
    <section className="mb-10">
      <h2 className="mb-3 font-semibold text-base">{costs ? 'What it costs' : 'Who uses it'}</h2>
      <UsageFilters state={state} users={usage.users} />
      {isStale && error && <ErrorState compact error={error} retry={reload} />}
      <div
        aria-busy={isStale}
        className={mergeClasses('mt-4 space-y-4 transition-opacity', isStale && 'opacity-60')}
      >
        <div data-tour="vexo-spend">
          <StatTiles items={usageTiles(answer, shownView, costs)} />
        </div>
        <div className="grid gap-4 lg:grid-cols-2">
          {costs && <SpendChart {...chart} allowance={company.capUsd} />}
          <LevelsChart {...chart} />
          <PeopleChart {...chart} />
          {costs && (
            <RecentQuestions rows={usage.recent} desc={`${rangeLabel(shownView.dates)}, newest first`} />
          )}
        </div>
      </div>
      {!costs && (
        <p className="mt-4 text-compact text-muted">
          Vexo answers by its own rules here, which costs nothing. Allowances and spend show once it has an AI
          model.
        </p>
      )}
    </section>
  )
}
