/*
 * Draws one leave balance as a tile: the days left, a bar for the share used, and a line of
 * figures. Everything is worked out from the balance passed in, with nothing loaded or kept here.
 */
import { toTenth } from '../../../model/numbers'
import type { LeaveBalance } from '../../../model/time/leave'
import { colorVar } from '../../core/palette'
import { AnimatedNumber } from '../../ui/animated-number'
import { ColorDot } from '../../ui/color-dot'

/** What is left of one kind of leave, and how much of it is used. */
export function BalanceTile({ balance }: { balance: LeaveBalance }) {
  const { name, color, granted, carried, adjusted, taken, pending, left } = balance
  const total = granted + carried + adjusted
  // Waiting requests fill the bar as well as taken days: 3 taken and 3 pending of 12 give 50%. A
  // total of zero or less gives an empty bar instead of a division by zero, and overdrawn leave
  // stops at 100%.
  const used = total > 0 ? Math.min(100, ((taken + pending) / total) * 100) : 0
  // Zero amounts become false and drop out, so the line below can fall back to "None used".
  const parts = [taken > 0 && `${toTenth(taken)} used`, pending > 0 && `${toTenth(pending)} waiting`].filter(
    Boolean,
  )
  return (
    <li className="rounded-lg border border-line bg-card p-4">
      <p className="flex items-center gap-2 text-compact text-muted">
        <ColorDot color={color} />
        {name}
      </p>
      <p className="num mt-2 font-semibold text-2xl">
        <AnimatedNumber value={toTenth(Math.max(0, left ?? 0))} />
        <span className="ml-1.5 font-normal text-muted text-sm">left</span>
      </p>
      <div className="mt-3 h-1.5 overflow-hidden rounded-full bg-surface" aria-hidden="true">
        <div className="h-full rounded-full" style={{ width: `${used}%`, background: colorVar(color) }} />
      </div>
      <p className="num mt-2 text-compact text-muted">
        {parts.join(', ') || 'None used'} of {toTenth(total)}
        {carried > 0 && ` (${toTenth(carried)} carried)`}
      </p>
    </li>
  )
}
