/*
 * Lists day codes with their meaning, reusing the chip of the calendar cells. The chip already
 * speaks its label, so the visible words are hidden from screen readers.
 */
import type { ReactNode } from 'react'
import type { DayStatus } from '../../model/time/judged-day'
import { DayCodeChip } from './day-code-chip'
import { dayStatusOf } from './day-status'

interface DayCodeLegendProps {
  /**
   * Must hold no status twice, as the status is the list key.
   */
  codes: DayStatus[]
  /** entries of its own */
  children?: ReactNode
}

export const DayCodeLegend = ({ codes, children }: DayCodeLegendProps) => (
  <ul className="flex flex-wrap gap-x-4 gap-y-2 text-compact text-muted">
    {codes.map(status => (
      <li key={status} className="flex items-center gap-1.5">
        <DayCodeChip status={status} basis="clock" />
        <span aria-hidden="true">{dayStatusOf(status).label}</span>
      </li>
    ))}
    {children}
  </ul>
)
