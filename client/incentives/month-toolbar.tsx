import type { ReactNode } from 'react'
import { MonthPicker } from '../ui/pickers/month-picker'
import { ToolbarRow } from '../ui/toolbar'

interface MonthToolbarProps {
  month: string
  onMonth(month: string): void
  /** the name a guided tour points at */
  tour: string
  children?: ReactNode
  end?: ReactNode
}

/** Which month a page shows, and how it stands. */
export const MonthToolbar = ({ month, onMonth, tour, children, end }: MonthToolbarProps) => (
  <div className="mb-5">
    <ToolbarRow end={end}>
      <span data-tour={tour} className="shrink-0">
        <MonthPicker value={month} onChange={onMonth} back={18} ahead={0} />
      </span>
      {children}
    </ToolbarRow>
  </div>
)
