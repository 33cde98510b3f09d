/*
 * Shows open work in two ways on one card: a row with a small bar for each status, and one divided
 * bar for the priorities with a legend below. Both leave out whatever has a count of zero, so an
 * empty list means there is nothing to show.
 */
import { sumOf } from '../../../model/numbers'
import type { WorkDashboard } from '../../../model/projects/dashboard'
import { type Priority, priorityName, STATE_LABELS } from '../../../model/projects/work'
import { ChartCard } from '../../ui/charts/chart-card'
import { OTHER_COLOR, ordinalColor } from '../../ui/charts/colors'
import { MiniBar } from '../../ui/charts/mini-bar'
import { Swatch } from '../../ui/charts/swatch'
import { PriorityIcon } from '../glyphs/priority-icon'
import { StatusIcon } from '../glyphs/status-icon'

/** Open work by status and by priority. */
export function WhereWorkIs({ data }: { data: WorkDashboard }) {
  // The "No open work." line depends on this filter, as a state with a count of 0 would otherwise
  // keep the list from being empty.
  const states = data.states.filter(({ n }) => n > 0)
  // Each bar is measured against the total and not the largest state: 3 of 12 items fill a
  // quarter.
  const all = sumOf(states, ({ n }) => n)
  return (
    <ChartCard
      title="Where the work is"
      table={{ cols: ['Status', 'Items'], rows: states.map(({ cat, n }) => [STATE_LABELS[cat], n]) }}
    >
      <ul className="grid gap-2.5">
        {states.map(({ cat, n }) => (
          <li
            key={cat}
            className="grid grid-cols-[16px_88px_minmax(0,1fr)_36px] items-center gap-2.5 text-sm"
          >
            <StatusIcon cat={cat} />
            {STATE_LABELS[cat]}
            <MiniBar value={n} max={all} className="h-2" />
            <span className="num text-right">{n}</span>
          </li>
        ))}
      </ul>
      {!states.length && <p className="text-muted text-sm">No open work.</p>}
      <PriorityBar priorities={data.priority.filter(({ n }) => n > 0)} />
    </ChartCard>
  )
}

function PriorityBar({ priorities }: { priorities: WorkDashboard['priority'] }) {
  // Without priorities the heading goes as well.
  if (!priorities.length) return null
  // The parts share the width by their counts, so 3 and 1 take about three quarters and one
  // quarter, and min-w-1 keeps a tiny part visible. The bar is hidden from screen readers; the
  // legend gives each name and count as text.
  return (
    <section className="mt-6">
      <h2 className="mb-2.5 font-medium text-sm">Priority of open work</h2>
      <div className="vkx-grow-x flex h-3 gap-0.5 overflow-clip rounded-sm" aria-hidden="true">
        {priorities.map(({ priority, n }) => (
          <span
            key={priority}
            title={`${priorityName(priority)}: ${n}`}
            className="min-w-1"
            style={{ flex: `${n} 1 0`, background: priorityColor(priority) }}
          />
        ))}
      </div>
      <ul className="mt-3 flex flex-wrap gap-x-4 gap-y-1.5 text-compact text-muted">
        {priorities.map(({ priority, n }) => (
          <li key={priority} className="flex items-center gap-1.5">
            <Swatch kind="dot" color={priorityColor(priority)} />
            <PriorityIcon priority={priority} size={13} />
            {priorityName(priority)}
            <b className="num font-semibold text-foreground">{n}</b>
          </li>
        ))}
      </ul>
    </section>
  )
}

/** Urgent work stands out most. */
const priorityColor = (priority: Priority) => (priority ? ordinalColor(4, 4 - priority) : OTHER_COLOR)
