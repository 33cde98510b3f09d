/*
 * Draws a small coloured dot for a day's status, hidden from screen readers. Outlined statuses get
 * a ring in the text colour, because their own fill would hardly show.
 */
import type { DayBasis, DayStatus } from '../../model/time/judged-day'
import { dayStatusOf } from './day-status'

/** Before a day's status in words. */
export function DayStatusDot({ status, basis }: { status: DayStatus; basis: DayBasis | undefined }) {
  const { color, outlined } = dayStatusOf(status, basis)
  return (
    <span
      aria-hidden="true"
      className="mr-2 inline-block size-2 rounded-full"
      style={outlined ? { boxShadow: 'inset 0 0 0 1.5px currentColor' } : { background: color }}
    />
  )
}
