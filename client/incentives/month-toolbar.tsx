import type { ReactNode } from 'react'
import { MonthPicker } from '../ui/pickers/month-picker'

interface MonthToolbarProps {
  month: string
  onMonth(month: string): void
  /** the name a guided tour points at */
  tour: string
  children?: ReactNode
  end?: ReactNode
}

/** Which month a page shows, and how it stands: on phones below it, where nobody has to scroll for it. */
export const MonthToolbar = ({ month, onMonth, tour, children, end }: MonthToolbarProps) => (
  <div className="mb-5 flex flex-wrap items-center gap-x-3 gap-y-2">
    <span data-tour={tour} className="max-sm:w-full">
      <MonthPicker value={month} onChange={onMonth} back={18} ahead={0} />
    </span>
    {children}
    {end && <div className="ml-auto">{end}</div>}
  </div>
)
