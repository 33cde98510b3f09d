/*
 * Shows this month's leave as a donut by kind, with the waiting requests and the earned days owed
 * below it. The month and its kinds come from the insights passed in, while the days owed are
 * loaded by the card's own hook. Missing insights give zeros and empty lists, so the same code
 * runs while the card shows its loading state.
 */
import { MONTH_NAMES } from '../../../model/dates'
import type { PeopleInsights } from '../../../model/insights/people-insights'
import { sumOf, toTenth } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { colorVar } from '../../core/palette'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Donut } from '../../ui/charts/donut'
import { mergeClasses } from '../../ui/merge-classes'
import { MetricCard } from '../../ui/metric-card'

/** The leave taken this month, by kind. */
export function LeaveCard({ insights }: { insights?: PeopleInsights }) {
  const { go } = useApp()
  // The last entry counts as the current month, so `byMonth` has to run from old to new. An empty
  // list gives undefined and a total of 0.
  const month = insights?.leave.byMonth.at(-1)
  // Summed before rounding, while the slices are rounded one by one, so their labels needn't add
  // up exactly to the headline.
  const total = sumOf(month?.byType ?? [])
  // `byType` has no ids: its place n belongs to `types[n]`. The values must therefore be looked up
  // before filtering and sorting change the places. Kinds that round to 0 are dropped.
  const slices = (insights?.leave.types ?? [])
    .map(({ id, name, color }, place) => ({
      key: id,
      label: name,
      value: toTenth(month?.byType[place] ?? 0),
      color: colorVar(color),
      onClick: () => go('time.leave'),
    }))
    .filter(({ value }) => value > 0)
    .sort((one, other) => other.value - one.value)
  const { pendingLeave = 0 } = insights?.kpis ?? {}
  // Null hides the line, whereas 0 is shown as "0 earned days owed".
  const owed = useOwedLeave()
  return (
    <MetricCard
      title="Leave"
      link="Calendar"
      to={() => go('time.calendar')}
      loading={!insights}
      headline={toTenth(total)}
      caption={`days taken in ${month ? MONTH_NAMES[Number(month.month.slice(5)) - 1] : 'this month'}`}
    >
      {slices.length ? (
        <Donut slices={slices} size={124} centerLabel="days" />
      ) : (
        <p className="text-muted text-sm">No leave taken this month.</p>
      )}
      <p className="num mt-4 flex flex-wrap items-center justify-between gap-x-4 gap-y-1 border-line border-t pt-3 text-muted text-sm">
        <button
          type="button"
          className={mergeClasses('hit hover:underline', pendingLeave > 0 && 'font-semibold text-violet-ink')}
          onClick={() => go('time.leave', { status: 'pending' })}
        >
          {plural(pendingLeave, 'request')} waiting
        </button>
        {owed !== null && (
          <span title="Unused earned leave that carries over: owed as time off or paid out when someone leaves.">
            {Math.round(owed).toLocaleString('en-IN')} earned days owed
          </span>
        )}
      </p>
    </MetricCard>
  )
}

/** Asked apart: of thousands it takes a while, and nothing else on Home is to wait for it. */
function useOwedLeave() {
  // Null stands for loading and for failure alike, so an error here costs the card one line and
  // nothing more.
  const { data = null } = useLoaded(() => rpc('insights.leaveOwed'), [], {
    live: false,
    seenAs: 'home.leave-owed',
  })
  return data
}
