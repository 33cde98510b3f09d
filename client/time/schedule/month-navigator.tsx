/*
 * Opens a small month calendar from the caller's button and reports the day picked. The popover's
 * open state lives in the outer component and the month on view in the inner one, so paging
 * through months changes nothing outside until a day is chosen. The earlier and later buttons stop
 * at fixed distances from today.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { daysIntoWeek, daysOf, monthEnd, monthStart, monthYear, WEEKDAY_ABBR } from '../../../model/dates'
import { weekOrder } from '../../../model/time/pattern-arithmetic'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { ICON_BUTTON } from '../../ui/toolbar'
import { longDay } from './long-day'

interface MonthNavigatorProps {
  /**
   * The chosen day, which gets the ring; today gets the filled circle, and one day can have both.
   */
  date: string
  today: string
  weekStart: number
  onPick(date: string): void
  /** the button that opens it */
  children: ReactNode
}

/**
 * Months that can be reached before and after the current one: from March 2026, back to March 2024
 * and ahead to September 2027.
 */
const [BACK, AHEAD] = [24, 18]

/** A month at a time, to go to any day. */
export function MonthNavigator({ children, ...picker }: MonthNavigatorProps) {
  // The open state is held here so that a pick can close the popover.
  const [open, setOpen] = useState(false)
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger asChild>{children}</PopoverTrigger>
      <PopoverContent align="start" className="w-[300px]">
        <MonthPage
          key={picker.date}
          {...picker}
          onPick={date => {
            // Every pick passes here, the Today button's too, so the popover closes whichever way
            // the day was chosen.
            setOpen(false)
            picker.onPick(date)
          }}
        />
      </PopoverContent>
    </Popover>
  )
}

function MonthPage({ date, today, weekStart, onPick }: Omit<MonthNavigatorProps, 'children'>) {
  // The initial value counts only at mount. The key on the date above mounts a new page when the
  // date changes, so the calendar starts at the new date's month.
  const [month, setMonth] = useState(monthStart(date))
  // Empty places before the 1st: a month that begins on Thursday has 4 in a week that starts on
  // Sunday.
  const blanks = daysIntoWeek(month, weekStart)
  // The limits use <= and >= rather than equality, so a date already beyond one cannot be paged
  // further out, while the way back stays open.
  return (
    <>
      <div className="mb-2 flex items-center justify-between">
        <button
          type="button"
          className={ICON_BUTTON}
          aria-label="Earlier month"
          disabled={month <= monthStart(today, -BACK)}
          onClick={() => setMonth(monthStart(month, -1))}
        >
          <ChevronLeft />
        </button>
        <p className="font-semibold text-sm" aria-live="polite">
          {monthYear(month)}
        </p>
        <button
          type="button"
          className={ICON_BUTTON}
          aria-label="Later month"
          disabled={month >= monthStart(today, AHEAD)}
          onClick={() => setMonth(monthStart(month, 1))}
        >
          <ChevronRight />
        </button>
      </div>
      <div className="num grid grid-cols-7 justify-items-center gap-y-1 text-sm">
        {weekOrder(weekStart).map(weekday => (
          <span key={weekday} className="pb-1 text-muted text-xs" aria-hidden="true">
            {WEEKDAY_ABBR[weekday]?.slice(0, 2)}
          </span>
        ))}
        {Array.from({ length: blanks }, (_, blank) => (
          <span key={blank} />
        ))}
        {daysOf(month, monthEnd(month)).map(day => (
          <button
            key={day}
            type="button"
            aria-label={longDay(day)}
            aria-current={day === date ? 'date' : undefined}
            onClick={() => onPick(day)}
            className={mergeClasses(
              'no-hit grid size-9 place-items-center rounded-full transition-colors hover:bg-hover',
              day === date && 'ring-1 ring-violet ring-inset',
              day === today && 'bg-violet text-on-violet hover:bg-violet',
            )}
          >
            {Number(day.slice(8))}
          </button>
        ))}
      </div>
      <Button variant="ghost" size="sm" className="mt-2 w-full" onClick={() => onPick(today)}>
        Today
      </Button>
    </>
  )
}
