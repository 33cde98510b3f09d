import { MONTH_NAMES } from '../../../model/dates'
import type { PeopleInsights } from '../../../model/insights/people-insights'
import { sumOf, toTenth } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { colorVar } from '../../core/palette'
import { Donut } from '../../ui/charts/donut'
import { mergeClasses } from '../../ui/merge-classes'
import { MetricCard } from '../../ui/metric-card'

/** The leave taken this month, by kind. */
export function LeaveCard({ insights }: { insights?: PeopleInsights }) {
  const { go } = useApp()
  const month = insights?.leave.byMonth.at(-1)
  const total = sumOf(month?.byType ?? [])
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
  const { pendingLeave = 0, liability = null } = insights?.kpis ?? {}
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
        {liability !== null && (
          <span title="Unused earned leave that carries over: owed as time off or paid out when someone leaves.">
            {Math.round(liability)} earned days owed
          </span>
        )}
      </p>
    </MetricCard>
  )
}
