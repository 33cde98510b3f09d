/*
 * Shows one or more months as grids of day buttons and reports what is picked, reached or turned
 * to; the chosen days and the months shown belong to the caller. Days are texts such as
 * 2025-03-09, which sort as dates do, so they are compared as they are. The days of all months go
 * as one list to `useDayKeys`, which supplies the key events, the tab stops and the day that has
 * the focus first.
 */
import { type ReactNode, useEffect } from 'react'
import {
  addDays,
  daysBetween,
  longDayText,
  monthEnd,
  monthYear,
  todayBd,
  WEEKDAY_ABBR,
  weekdayOf,
} from '../../../model/dates'
import { mergeClasses } from '../merge-classes'
import { StepButton } from '../step-button'
import { useDayKeys } from '../use-day-keys'

interface CalendarProps {
  /** the first day of each month shown, side by side */
  months: string[]
  /**
   * Called with -1 for earlier and 1 for later; the caller answers by passing other `months`.
   */
  onTurn(step: number): void
  /** stands between the arrows; the months then carry their names themselves */
  hint?: string
  /** stands there in place of the month's name */
  title?: ReactNode
  /** the chosen days, both ends included; empty while there are none */
  from: string
  /**
   * For a single day this equals `from`.
   */
  to: string
  /**
   * Asked for each day drawn, on each render, so it should be quick. A day it refuses is a
   * disabled button.
   */
  isAllowed(day: string): boolean
  onPick(day: string): void
  /** the pointer or the keyboard reaches a day */
  onReach?(day: string): void
}

/** Months to pick days from, in a popover; weeks begin on Saturday. */
export function Calendar({
  months,
  onTurn,
  hint,
  title,
  from,
  to,
  isAllowed,
  onPick,
  onReach,
}: CalendarProps) {
  const today = todayBd()
  // The keyboard starts at the end of the chosen days, else at their beginning, else today.
  const keys = useDayKeys({
    days: months.flatMap(daysOfMonth),
    start: to || from || today,
    isAllowed,
    onTurn,
  })
  // Run again on later renders, this would pull the focus back to the start while somebody moves
  // through the days.
  const { focusStart } = keys
  // biome-ignore lint/correctness/useExhaustiveDependencies: only as it opens
  useEffect(() => focusStart(), [])
  // A hint comes with several months side by side, so the arrows are then named in the plural.
  const unit = hint ? 'months' : 'month'

  return (
    <div {...keys.events}>
      <div className="mb-1 flex items-center justify-between">
        <StepButton back label={`Earlier ${unit}`} onClick={() => onTurn(-1)} />
        {hint ? (
          <p className="text-compact text-muted">{hint}</p>
        ) : (
          title || <MonthName month={months[0] as string} />
        )}
        <StepButton label={`Later ${unit}`} onClick={() => onTurn(1)} />
      </div>
      <div className="flex gap-6">
        {months.map(month => (
          <section key={month} className="w-63 max-sm:w-[min(19.25rem,100vw-3rem)]">
            {hint && <MonthName month={month} />}
            <div className="num grid grid-cols-7 gap-y-0.5 text-center text-compact">
              {WEEKDAYS.map(weekday => (
                <span key={weekday} className="py-1.5 text-2xs text-faint" aria-hidden="true">
                  {weekday}
                </span>
              ))}
              {Array.from({ length: cellsBefore(month) }, (_, place) => (
                <span key={place} />
              ))}
              {daysOfMonth(month).map(day => (
                <button
                  key={day}
                  type="button"
                  data-day={day}
                  aria-label={longDayText(day)}
                  aria-pressed={day === from || day === to}
                  aria-current={day === today ? 'date' : undefined}
                  tabIndex={keys.tabIndexOf(day)}
                  disabled={!isAllowed(day)}
                  onClick={() => onPick(day)}
                  onPointerEnter={() => onReach?.(day)}
                  onFocus={() => onReach?.(day)}
                  className={mergeClasses(
                    'no-hit h-9 rounded-md transition-colors hover:bg-hover disabled:text-faint disabled:opacity-50 max-sm:h-11',
                    day === today && 'font-bold text-violet-ink',
                    placeLook(day, from, to),
                  )}
                >
                  {Number(day.slice(8))}
                </button>
              ))}
            </div>
          </section>
        ))}
      </div>
    </div>
  )
}

/** The chosen days are one band with its ends filled. */
function placeLook(day: string, from: string, to: string) {
  // Only days strictly between the ends; with both ends empty no day is below `to`, so nothing is
  // marked.
  if (from < day && day < to) return 'rounded-none bg-violet-soft hover:bg-violet-soft'
  if (day !== from && day !== to) return ''
  // The ends lose their rounding on the side that meets the band: from the 3rd to the 6th, the 3rd
  // is square on its right and the 6th on its left. A single day, or a start without an end, stays
  // round all over.
  const open = from < to && (day === from ? 'rounded-r-none' : 'rounded-l-none')
  return mergeClasses('bg-violet font-medium text-on-violet hover:bg-violet', open)
}

const MonthName = ({ month }: { month: string }) => (
  <h3 className="text-center font-semibold text-compact" aria-live="polite">
    {monthYear(month)}
  </h3>
)

/**
 * Numbers count from Sunday as 0, so 6 puts Saturday first.
 */
const WEEKDAYS = [6, 0, 1, 2, 3, 4, 5].map(weekday => WEEKDAY_ABBR[weekday]?.slice(0, 2))

/**
 * Empty cells before the 1st, in a week that begins on Saturday: a month starting on Saturday (6)
 * needs 0, on Sunday (0) 1, on Friday (5) 6.
 */
const cellsBefore = (month: string) => (weekdayOf(month) + 1) % 7

/**
 * Both ends count, hence the 1: from the 1st to the 30th are 29 days' difference, but 30 days.
 */
const daysOfMonth = (month: string) =>
  Array.from({ length: daysBetween(month, monthEnd(month)) + 1 }, (_, days) => addDays(month, days))
