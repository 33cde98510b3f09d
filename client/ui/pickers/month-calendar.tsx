/*
 * Shows the twelve months of one year as a grid of buttons, with arrows to turn to other years.
 * The year shown is local state, while the chosen month belongs to the parent and changes only
 * through `onPick`.
 */
import { useState } from 'react'
import { monthAbbr, monthLater, monthYear, todayBd } from '../../../model/dates'
import { mergeClasses } from '../merge-classes'
import { StepButton } from '../step-button'

interface MonthCalendarProps {
  /** `YYYY-MM` */
  value: string
  onPick(month: string): void
}

/** The months of a year to pick one from; it opens at the chosen one's. */
export function MonthCalendar({ value, onPick }: MonthCalendarProps) {
  // The year is held as its January, so the grid is that month plus 0 to 11, and turning by 12
  // lands on a January again. It's read from `value` on mount only; a later change of `value`
  // moves the mark but not the page.
  const [january, setJanuary] = useState(`${value.slice(0, 4)}-01`)
  const turn = (months: number) => () => setJanuary(monthLater(january, months))
  // Cut to `YYYY-MM`, the form of the grid's months, so that they can be compared as strings.
  const thisMonth = todayBd().slice(0, 7)
  return (
    <div className="w-64 p-3">
      <div className="mb-1 flex items-center justify-between">
        <StepButton back label="Earlier year" onClick={turn(-12)} />
        <h3 className="num font-semibold text-compact" aria-live="polite">
          {january.slice(0, 4)}
        </h3>
        <StepButton label="Later year" onClick={turn(12)} />
      </div>
      <div className="grid grid-cols-3 gap-1 text-compact">
        {Array.from({ length: 12 }, (_, place) => monthLater(january, place)).map(month => (
          <button
            key={month}
            type="button"
            aria-label={monthYear(month)}
            aria-pressed={month === value}
            aria-current={month === thisMonth ? 'date' : undefined}
            onClick={() => onPick(month)}
            className={mergeClasses(
              'no-hit h-9 rounded-md transition-colors hover:bg-hover max-sm:h-11',
              month === thisMonth && 'font-bold text-violet-ink',
              month === value && 'bg-violet font-medium text-on-violet hover:bg-violet',
            )}
          >
            {monthAbbr(month)}
          </button>
        ))}
      </div>
    </div>
  )
}
