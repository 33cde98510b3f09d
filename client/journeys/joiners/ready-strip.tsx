/*
 * Draws one equal-width piece per step, coloured by that step's status, and gives the whole strip
 * a single spoken label with the approved count, so the colours aren't the only way to read it.
 */
import type { GateStep } from '../../../model/journeys/plan'
import { statusColor } from '../../ui/charts/colors'

/** How near somebody is to live leads: a piece for each step that is asked for. */
export function ReadyForLeadsStrip({ steps }: { steps: GateStep[] }) {
  if (!steps.length) return <span className="text-muted">–</span>
  return (
    <span
      role="img"
      aria-label={`${approvedOf(steps)} of ${steps.length} ready-for-leads steps approved`}
      className="flex h-1.5 min-w-16 gap-0.5"
    >
      {steps.map(({ key, title, status }) => (
        <span
          key={key}
          title={`${title}: ${status || 'not started'}`}
          className="flex-1 rounded-full"
          style={{ background: COLORS[status] ?? 'hsl(var(--chart-track))' }}
        />
      ))}
    </span>
  )
}

export const approvedOf = (steps: GateStep[]) => steps.filter(({ status }) => status === 'Done').length

/**
 * Partial on purpose: a status with no entry here, such as a step not begun, falls back to the
 * chart's track colour.
 */
const COLORS: Partial<Record<GateStep['status'], string>> = {
  Done: statusColor('good'),
  'Pending review': statusColor('info'),
  'Sent back': statusColor('warn'),
}
