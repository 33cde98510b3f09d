/*
 * Shows a calendar of one month for picking a single day, with an optional year menu in its title.
 * The shown month is state of its own: turning pages or changing the year moves only that, and
 * `onPick` is called once a day is picked or the button for today is pressed.
 */
import { useState } from 'react'
import { MONTH_NAMES, monthStart, todayBd } from '../../../model/dates'
import { Button } from '../button'
import { openListByKeys } from '../open-list-by-keys'
import { Calendar } from './calendar'

interface DayCalendarProps {
  value: string
  isAllowed(day: string): boolean
  onPick(day: string): void
  /** for birthdays and the like, many pages away */
  picksYear?: boolean
}

/** One month to pick a day from; it opens at the chosen one. */
export function DayCalendar({ value, isAllowed, onPick, picksYear = false }: DayCalendarProps) {
  // Read from `value` on mount only. A parent that changes `value` while this is shown must
  // remount it, as by a `key`, for the page to follow.
  const [month, setMonth] = useState(monthStart(value))
  const today = todayBd()
  return (
    <div className="p-3">
      <Calendar
        months={[month]}
        onTurn={step => setMonth(monthStart(month, step))}
        title={picksYear && <MonthAndYear month={month} onChange={setMonth} />}
        from={value}
        to={value}
        isAllowed={isAllowed}
        onPick={onPick}
      />
      {value !== today && isAllowed(today) && (
        <Button variant="ghost" size="sm" className="mt-2 w-full" onClick={() => onPick(today)}>
          Go to today
        </Button>
      )}
    </div>
  )
}

function MonthAndYear({ month, onChange }: { month: string; onChange(month: string): void }) {
  const year = Number(month.slice(0, 4))
  const thisYear = Number(todayBd().slice(0, 4))
  // The menu runs from ten years ahead down to a hundred back, latest first, and stretches to take
  // in the shown year: in 2026 it starts at 1926, but for 1890 at 1890. Otherwise the select would
  // have no option for its value.
  const first = Math.min(year, thisYear - 100)
  const last = Math.max(year, thisYear + 10)
  return (
    <span className="flex items-center gap-1 font-semibold text-compact">
      {MONTH_NAMES[Number(month.slice(5, 7)) - 1]}
      <select
        aria-label="Year"
        value={year}
        onKeyDown={openListByKeys}
        onChange={event => onChange(`${event.target.value}${month.slice(4)}`)}
        className="num h-8 rounded-sm bg-card px-1 hover:bg-hover"
      >
        {Array.from({ length: last - first + 1 }, (_, place) => (
          <option key={place}>{last - place}</option>
        ))}
      </select>
    </span>
  )
}
